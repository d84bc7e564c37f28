#pragma shader "Zipvale/Card/CharacterCard"

// A grey picture, coloured by a ramp: black is the outline, middle grey the body, white the highlight.
#include "Include/Card"

uniform sampler2D _GrayscaleTexture;
uniform sampler2D _RampTexture;

void main()
{
    vec4 picture = straight(_GrayscaleTexture);
    finish(rampColor(_RampTexture, picture.g), picture.a);
}
