#pragma shader "Zipvale/Glow"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

uniform vec4 _TintColor = vec4(1);
uniform float _Light = 0; // 0 is alpha blending, 1 additive

#define MATERIAL_COLOR _TintColor
#include "Include/Picture"

out vec4 pixel;

void main()
{
    pixel = texture(_MainTexture, uv) * vec4(color.rgb, 1) * color.a;
    pixel.a *= 1.0 - _Light;
}
