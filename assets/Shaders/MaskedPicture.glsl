#pragma shader "Zipvale/MaskedPicture"
#include "Include/Canvas"

// The picture is visible where this texture is opaque.
uniform sampler2D _SrcTex;

void main()
{
    pixel = texture(_MainTexture, uv) * texture(_SrcTex, uv).a * vec4(color.rgb, 1) * color.a * unmasked();
}
