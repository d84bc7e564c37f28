#pragma shader "Zipvale/Round Mask"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

#include "Include/View"

uniform sampler2D _MainTexture;

// Only what lies within this circle in world space is drawn.
uniform vec4 _MaskCenter = vec4(0);
uniform float _MaskRadius = 1e9;

between vec2 uv;
between vec4 color;
between vec2 place;

#pragma vertex
#include "Include/Vertex"

void main()
{
    vec3 position = worldPosition();
    place = position.xy;
    uv = vertexUv;
    color = vertexColor * tint;
    gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    float inside = clamp(_MaskRadius - distance(place, _MaskCenter.xy), 0, 1);
    pixel = texture(_MainTexture, uv) * vec4(color.rgb, 1) * color.a * inside;
}
