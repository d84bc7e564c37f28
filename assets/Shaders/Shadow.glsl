#pragma shader "Zipvale/Shadow"
#pragma cull off

#include "Include/View"

#pragma vertex
#include "Include/Vertex"

void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

void main()
{
}
