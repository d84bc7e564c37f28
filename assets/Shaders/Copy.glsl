#pragma shader "Zipvale/Copy"
#pragma cull off
#pragma depth none

uniform sampler2D _MainTexture;

between vec2 uv;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv;
    gl_Position = vec4(vertexPosition.xy, 0, 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    pixel = texture(_MainTexture, uv);
}
