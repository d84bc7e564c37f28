// A grey sprite, coloured by a ramp: black is the outline, middle grey the body, white the highlight.
#pragma shader "Zipvale/SpriteRamp"

#include "Include/Card"

uniform sampler2D _MainTexture;
uniform sampler2D _RampTex;

void main()
{
    vec4 picture = straight(_MainTexture);
    finish(rampColor(_RampTex, picture.g), picture.a);
}
