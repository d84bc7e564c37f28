// Flakes that fall through a box around the camera; positions wrap as the camera moves.
#pragma shader "Zipvale/Snowfall"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test
#include "Include/View"

// Two areas without snow: minimum x and z, then maximum x and z.
uniform vec4 _Roof1 = vec4(0);
uniform vec4 _Roof2 = vec4(0);

between vec2 corner;

#pragma vertex
#include "Include/Vertex"

const vec3 Box = vec3(420, 200, 420);

bool isUnder(vec4 roof, vec3 at)
{
    return all(greaterThan(at.xz, roof.xy)) && all(lessThan(at.xz, roof.zw));
}

void main()
{
    // The four corners of a flake share their position; the red channel is its weight.
    float weight = vertexColor.r;
    vec3 drift = vec3(sin(eye.w * (0.5 + weight) + vertexPosition.z) * 5.0, -eye.w * (9.0 + 9.0 * weight), 0.0);
    vec3 away = mod(vertexPosition + drift - eye.xyz, Box) - Box / 2.0;
    vec3 at = eye.xyz + away;
    float size = (0.45 + 0.5 * weight) * smoothstep(10.0, 40.0, length(away)) * (1.0 - smoothstep(170.0, 210.0, length(away)));
    size *= isUnder(_Roof1, at) || isUnder(_Roof2, at) ? 0.0 : 1.0;

    corner = vertexUv;
    vec3 right = normalize(cross(vec3(0, 1, 0), away));
    gl_Position = viewProjection * vec4(at + (right * corner.x + vec3(0, corner.y, 0)) * size, 1);
}

#pragma fragment
out vec4 pixel;

void main()
{
    pixel = vec4(0.95 * (1.0 - smoothstep(0.5, 1.0, length(corner))));
}
