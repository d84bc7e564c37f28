#pragma shader "Zipvale/Card/Picture"

// A part of a card that has its own colours.
#include "Include/Card"

uniform sampler2D _MainTexture;
uniform float _GrayScaleRatio = 0;

void main()
{
    vec4 picture = straight(_MainTexture);
    finish(mix(picture.rgb, vec3(dot(picture.rgb, vec3(0.3, 0.59, 0.11))), _GrayScaleRatio), picture.a);
}
