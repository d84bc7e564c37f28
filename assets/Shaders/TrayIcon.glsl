#pragma shader "Zipvale/TrayIcon"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

uniform vec4 _Color = vec4(1);

// The icon is visible where this texture is opaque.
uniform sampler2D _SrcTex;

#define MATERIAL_COLOR _Color
#include "Include/Picture"
#include "Include/Shrunk"

out vec4 pixel;

void main()
{
    pixel = shrunk(_MainTexture) * shrunk(_SrcTex).a * vec4(color.rgb, 1) * color.a;
}
