#pragma shader "Zipvale/HubButton"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

uniform vec4 _Color = vec4(1);

// The icon is visible where the mask is opaque; the outline lies on top.
uniform sampler2D _MaskTex;
uniform sampler2D _OutlineTex;

// How white the whole button is, from 0 to 1.
uniform float _FlashAmount = 0;

#define MATERIAL_COLOR _Color
#include "Include/Picture"
#include "Include/Shrunk"

out vec4 pixel;

void main()
{
    vec4 outline = shrunk(_OutlineTex);
    vec4 picture = outline + shrunk(_MainTexture) * shrunk(_MaskTex).a * (1 - outline.a);
    picture.rgb = mix(picture.rgb, vec3(picture.a), _FlashAmount);
    pixel = picture * vec4(color.rgb, 1) * color.a;
}
