#pragma shader "Zipvale/Grayscale"
#pragma keywords USE_GRAYSCALE_COLORING USE_CANVAS_MASKS USE_VERTEX_COLORS
#include "Include/Canvas"

// The colours that replace mid grey, white and black in the picture.
uniform vec4 _GrayscaleBaseColor = vec4(1);
uniform vec4 _GrayscaleHighlightColor = vec4(1);
uniform vec4 _GrayscaleOutlineColor = vec4(1);

void main()
{
    pixel = texture(_MainTexture, uv);
#ifdef USE_GRAYSCALE_COLORING
    float grey = dot(pixel.rgb, vec3(0.299, 0.587, 0.114)) / max(pixel.a, 0.001);
    vec4 paint = grey < 0.5
        ? mix(_GrayscaleOutlineColor, _GrayscaleBaseColor, grey * 2.0)
        : mix(_GrayscaleBaseColor, _GrayscaleHighlightColor, grey * 2.0 - 1.0);
    pixel = vec4(paint.rgb, 1) * paint.a * pixel.a;
#endif
#ifdef USE_VERTEX_COLORS
    pixel *= vec4(color.rgb, 1) * color.a;
#endif
#ifdef USE_CANVAS_MASKS
    pixel *= unmasked();
#endif
}
