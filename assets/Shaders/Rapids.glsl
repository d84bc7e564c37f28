// Water that rushes. u runs across it from -1 to 1, v downstream in track units.
#pragma shader "Zipvale/Rapids"
#pragma cull off

#include "Include/View"

between vec2 uv;
between vec3 position;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv;
    position = worldPosition();
    gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment
#include "Include/Light"

out vec4 pixel;

void main()
{
    // Strands side by side, each with white tongues that move at their own speed.
    float across = uv.x * 6.0 + sin(uv.y * 0.04 - eye.w * 5.0) * 0.08;
    float strand = floor(across);
    float middle = 1.0 - abs(fract(across) * 2.0 - 1.0);
    float tongue = sin(uv.y * 0.05 - eye.w * (7.0 + sin(strand * 5.3) * 2.0) + strand * 2.4);

    vec3 color = mix(vec3(0.31, 0.8, 0.9), vec3(0.6, 0.91, 0.97), smoothstep(0.2, 0.7, middle));
    float foam = smoothstep(0.95, 1.05, tongue * 0.6 + middle * 0.85) + smoothstep(0.92, 0.94, abs(uv.x));
    color = mix(color, vec3(0.95, 1.0, 1.0), min(foam, 1.0));
    pixel = vec4(toScreen(throughHaze(toLight(color), distance(position, eye.xyz))), 1.0);
}
