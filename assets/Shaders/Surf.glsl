// The wave of the surf boost. u runs across the sheet, v from its crest to its front.
#pragma shader "Zipvale/Surf"
#pragma queue 2990
#pragma blend alpha
#pragma cull off
#pragma depth test

#include "Include/View"

uniform float _ClipValue = -1; // 4 shows nothing, -1 the whole wave, which appears from the back
uniform float _OverallTransparency = 1; // 0 is transparent

between vec2 uv;
between float alpha;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv;
    alpha = vertexColor.a;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    float across = abs(uv.x * 2.0 - 1.0);
    float rush = uv.y * 16.0 + eye.w * 13.0;
    vec3 color = mix(vec3(0.1, 0.48, 0.95), vec3(0.3, 0.84, 0.98), smoothstep(0.15, 0.6, abs(uv.y - 0.28) + across * 0.3));

    // Light bands and white dashes run up the wave.
    float band = sin(uv.x * 44.0 + sin(rush * 0.5) * 0.8);
    color = mix(color, vec3(0.55, 0.92, 1.0), smoothstep(0.5, 0.6, band) * 0.5);
    float dash = smoothstep(0.72, 0.8, band * sin(rush + floor(uv.x * 7.0) * 2.4));

    float scallop = abs(sin(rush * 0.9)) * 0.07;
    float foam = smoothstep(0.8, 0.82, across + scallop);
    foam += 1.0 - smoothstep(0.13, 0.14, uv.y - abs(sin(uv.x * 22.0)) * 0.04);
    color = mix(color, vec3(0.95, 1.0, 1.0), min(foam + dash, 1.0));

    float reach = (4.0 - _ClipValue) / 5.0 * 1.1;
    float shown = smoothstep(0.0, 0.1, reach - uv.y) * (1.0 - smoothstep(0.98, 1.0, across + scallop));

    // From behind, the train must show through the wave.
    float cover = min(alpha * 2.0, 1.0) * shown * _OverallTransparency * (gl_FrontFacing ? 0.94 : 0.3);
    pixel = vec4(color, 1) * cover;
}
