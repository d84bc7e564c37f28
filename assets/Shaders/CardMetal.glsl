#pragma shader "Zipvale/Card/Metal"

// A grey picture as polished metal. The material sets the metal, because a card may show another look than the one it
// has earned.
#include "Include/Card"

uniform sampler2D _GrayscaleTexture;
uniform sampler2D _MetalRamp;
uniform float _Polish = 1;                      // 0 is dull, 1 a mirror
uniform float _HighlightTextureScale = 0.005;   // larger makes reflections narrower

void main()
{
    vec4 picture = straight(_GrayscaleTexture);
    float body = smoothstep(0.12, 0.4, picture.g);
    float bands = sin((place.x * 0.8 - place.y * 0.6) * _HighlightTextureScale * 3.4 + shimmer * 0.6);
    float glint = streak(4.5, _HighlightTextureScale) * _Polish * body;
    float grey = picture.g + bands * body * (0.04 + 0.13 * _Polish) + glint * 0.4;
    finish(rampColor(_MetalRamp, grey) + glint * 0.12, picture.a);
}
