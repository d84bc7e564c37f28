// A grey sprite, coloured by a ramp: black is the outline, middle grey the body, white the highlight. Pixels that are
// not grey keep their colour.
#pragma shader "Zipvale/SpriteRamp"

#include "Include/Card"

uniform sampler2D _MainTexture;
uniform sampler2D _RampTex;

void main()
{
    vec4 picture = straight(_MainTexture);
    float strongest = max(picture.r, max(picture.g, picture.b));
    float weakest = min(picture.r, min(picture.g, picture.b));
    float saturation = (strongest - weakest) / max(strongest, 0.004);
    finish(mix(rampColor(_RampTex, picture.g), picture.rgb, smoothstep(0.15, 0.3, saturation)), picture.a);
}
