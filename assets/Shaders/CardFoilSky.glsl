#pragma shader "Zipvale/Card/FoilSky"

// The sky behind a foil card's train: a turning wheel of rainbow rays. Hills and clouds come from the picture.
#include "Include/Card"
#include "Include/Foil"

uniform sampler2D _MainTexture;
uniform float _UvSpeed = 0.035;                 // turns a second

void main()
{
    const vec2 sun = vec2(0, 140);
    const float rays = 14.0;

    vec4 picture = straight(_MainTexture);
    float reach = length(place - sun);
    float around = atan(place.x - sun.x, place.y - sun.y) / 6.2832 - shimmer * _UvSpeed + reach * 0.00022;
    float ray = smoothstep(-1.0, 1.0, sin(around * rays * 6.2832) * reach * 0.045);
    vec3 sky = rainbow(around * 2.0 + ray * 0.06);
    sky = mix(sky, vec3(1), ray * 0.3 + 0.16 * smoothstep(0.6, 1.0, sin(reach * 0.045 - shimmer * 3.0)));
    sky = mix(sky, vec3(1, 1, 0.9), 1.0 - smoothstep(70.0, 215.0, reach));

    float hill = smoothstep(0.0, 0.2, picture.g - picture.b);
    vec3 land = picture.rgb + rainbow(place.x * 0.002 + picture.g * 2.0 + shimmer * 0.15) * 0.22;
    finish(mix(sky, land, hill) + streak(3.0, 0.005) * 0.3, picture.a);
}
