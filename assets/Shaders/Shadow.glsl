#pragma shader "Zipvale/Shadow"
// Only back faces are drawn into the map, so that a lit surface does not shadow itself.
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
