#pragma shader "Zipvale/Sky"
#pragma cull off
// Drawn after all opaque geometry, which hides most of it.
#pragma queue 2500
#pragma depth test

#include "Include/View"

between vec3 direction;

#pragma vertex
#include "Include/Vertex"

void main()
{
    gl_Position = vec4(vertexPosition.xy, 1, 1);
    // The difference between two points on the line of sight is its direction. They are not divided by w, which passes
    // 0 in a mirror's oblique view.
    mat4 toWorld = inverse(viewProjection);
    vec4 far = toWorld * gl_Position;
    vec4 near = toWorld * vec4(vertexPosition.xy, -1, 1);
    direction = far.xyz * near.w - near.xyz * far.w;
}

#pragma fragment
#include "Include/Light"

out vec4 pixel;

void main()
{
    pixel = vec4(toScreen(skyAt(normalize(direction).y)), 1);
}
