#pragma shader "Zipvale/Card/Foil"

// A grey picture as foil: a rainbow flows round the card, with glitter in it.
#include "Include/Card"
#include "Include/Foil"

uniform sampler2D _MainTexture;
uniform float _UvSpeed = 0.22;                  // rainbows a second; negative flows the other way
uniform float _RainbowSaturationRatio = 1;
uniform float _Night = 0;                       // 1 is a dark sky with northern lights, on which gold stands out

void main()
{
    const vec3 ink = vec3(0.15, 0.07, 0.38);

    vec4 picture = straight(_MainTexture);
    float body = smoothstep(0.1, 0.42, picture.g);
    float hue = atan(place.x, place.y) / 6.2832 * 2.0 - shimmer * _UvSpeed;
    vec3 facet = dice(floor(vec2(place.x + place.y, place.x - place.y) / 17.0) + 90.0);
    float flash = smoothstep(0.36, 0.5, abs(fract(facet.y + shimmer * 0.45) - 0.5));
    vec3 foil = mix(vec3(1), rainbow(hue + facet.x * 0.07), _RainbowSaturationRatio);

    vec3 day = mix(ink, foil, body) + (smoothstep(0.72, 1.0, picture.g) * 0.6 + flash * 0.3) * body;
    float curtain = 0.5 + 0.5 * sin(place.y * 0.022 + sin(place.x * 0.013 + shimmer * 1.1) * 1.7 + shimmer * 0.7);
    vec3 night = ink * (0.7 + picture.g) + foil * (curtain * curtain * 0.55 + flash * 0.1);
    finish(mix(day, night, _Night) + streak(3.0, 0.005) * body * 0.5, picture.a);
}
