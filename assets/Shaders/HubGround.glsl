#pragma shader "Zipvale/HubGround"
#include "Include/Canvas"

// Navy that darkens downwards, with faint rays from the middle of the canvas.
void main()
{
    vec3 navy = mix(vec3(0.082, 0.133, 0.310), vec3(0.184, 0.263, 0.549), uv.y);
    float wave = sin(atan(place.y, place.x + 0.001) * 18.0);
    float ray = clamp(wave * length(place) / 36.0 + 0.5, 0.0, 1.0);
    pixel = vec4(mix(navy, vec3(1), ray * 0.03), 1);
}
