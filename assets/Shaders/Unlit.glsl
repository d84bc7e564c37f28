#pragma shader "Zipvale/Unlit"

uniform vec4 _Color = vec4(1);

#define MATERIAL_COLOR _Color
#include "Include/Picture"

out vec4 pixel;

void main()
{
    pixel = vec4(texture(_MainTexture, uv).rgb * color.rgb, 1);
}
