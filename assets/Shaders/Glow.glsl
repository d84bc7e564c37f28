#pragma shader "Zipvale/Glow"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

#include "Include/View"

uniform vec4 _TintColor = vec4(1);
uniform float _Light = 0; // 0 covers what lies behind, 1 shines on it
uniform sampler2D _MainTexture;
uniform vec4 _MainTextureTiling = vec4(1, 1, 0, 0);

between vec2 uv;
between vec4 color;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv * _MainTextureTiling.xy + _MainTextureTiling.zw;
    color = vertexColor * tint * _TintColor;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    pixel = texture(_MainTexture, uv) * vec4(color.rgb, 1) * color.a;
    pixel.a *= 1.0 - _Light;
}
