#pragma shader "Zipvale/Shadow"
// Only far sides go into the map: a lit surface is never there to darken itself.
#pragma cull front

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
