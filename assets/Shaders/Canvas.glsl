#pragma shader "Zipvale/Canvas"
#pragma keywords LETTERS SHAPE
#include "Include/Canvas"
#include "Include/Letters"

void main()
{
    vec4 picture = texture(_MainTexture, uv);
#ifdef LETTERS
    picture = vec4(letterCoverage(picture.r, 0.5));
#endif
    pixel = picture * vec4(color.rgb, 1) * color.a * unmasked();
#ifdef SHAPE
    if (pixel.a < 0.5)
    {
        discard;
    }
#endif
}
