#pragma shader "Zipvale/Map/ZoneBorder"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

// Dashes that creep along a line: the texture holds one dash and one gap, and x of the coordinates counts them.
#include "Include/View"

uniform sampler2D _MainTexture;
uniform float _ColorVibranceRatio = 0; // the line is brightest at 1

between vec2 uv;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv + vec2(fract(eye.w * 0.4), 0);
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    pixel = textureGrad(_MainTexture, vec2(fract(uv.x), uv.y), dFdx(uv), dFdy(uv));
    pixel.rgb = min(pixel.rgb * (1.0 + 0.2 * _ColorVibranceRatio), pixel.a);
}
