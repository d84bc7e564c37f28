#pragma shader "Zipvale/Card/FoilLight"

// The light that a foil card gives off: a rainbow halo round it, and stars that rise over it and beyond its edge.
#include "Include/Card"
#include "Include/Foil"

void main()
{
    const vec2 inner = vec2(246, 366);
    const float corner = 54.0;

    float outside = length(max(abs(place) - inner, 0.0)) - corner;
    float around = atan(place.x, place.y) / 6.2832;
    float width = 46.0 + 14.0 * sin(around * 6.2832 * 5.0 + shimmer * 2.2);
    float halo = (1.0 - smoothstep(0.0, width, outside)) * smoothstep(-2.0, 2.0, outside);

    // The train's face stays clear.
    float room = (1.0 - smoothstep(50.0, 80.0, outside)) * smoothstep(90.0, 150.0, length(place - vec2(0, 140)));
    float stars = twinkle(place - vec2(0, shimmer * 22.0), 150.0, 0.5) + twinkle(place + 37.0, 104.0, 0.36) * 0.85;
    stars = min(stars * room, 1.0);

    // Where the colour override would tint paint, it fades this light out instead.
    float alpha = max(halo * halo * 0.95, stars) * (1.0 - _ColorOverrideAlpha);
    finish(mix(rainbow(around * 2.0 - shimmer * 0.22), vec3(1), min(stars * 1.6 + halo * halo * 0.2, 1.0)), alpha);
}
