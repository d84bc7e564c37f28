#pragma shader "Zipvale/SpriteBlendColor"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;

#define MATERIAL_COLOR _Color
#include "Include/Picture"

out vec4 pixel;

void main()
{
    // Textures have premultiplied alpha, and so has the output.
    vec4 picture = texture(_MainTexture, uv) * vec4(color.rgb, 1);
    picture.rgb = mix(picture.rgb, _ColorOverride.rgb * picture.a, _ColorOverrideAlpha);
    pixel = picture * color.a;
}
