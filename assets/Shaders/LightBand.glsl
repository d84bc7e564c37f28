#pragma shader "Zipvale/Light Band"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform float _Alpha = 1;
uniform sampler2D _MainTexture;

// Only what lies between these levels is drawn: 0 is the sprite's lower edge, 1 its upper one.
uniform float _PositionTop = 1;
uniform float _PositionBottom = 0;
uniform float _Height = 1; // of the sprite, whose middle is at height 0

between vec2 uv;
between vec4 color;
between float level;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv;
    color = vertexColor * tint * _Color;
    level = vertexPosition.y / _Height + 0.5;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    float inside = clamp(min(_PositionTop - level, level - _PositionBottom) * _Height, 0, 1);
    pixel = texture(_MainTexture, uv) * vec4(color.rgb, 1) * color.a * _Alpha * inside;
}
