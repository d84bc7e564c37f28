#pragma shader "Zipvale/SpriteBlendColor"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;
uniform sampler2D _MainTexture;
uniform vec4 _MainTextureTiling = vec4(1, 1, 0, 0);

between vec2 uv;
between vec4 color;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv * _MainTextureTiling.xy + _MainTextureTiling.zw;
    color = vertexColor * tint * _Color;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    // Textures come multiplied by their alpha, and so the result goes out.
    vec4 picture = texture(_MainTexture, uv) * vec4(color.rgb, 1);
    picture.rgb = mix(picture.rgb, _ColorOverride.rgb * picture.a, _ColorOverrideAlpha);
    pixel = picture * color.a;
}
