#pragma shader "Zipvale/TrainUnlit"
#pragma simplifiable

// Trains on flat screens. They bring their own light, from the upper left, whatever scene loads behind them.

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;

between vec3 normal;
between vec3 paint;
between vec3 surface;

#pragma vertex
#include "Include/Vertex"

void main()
{
    vec3 right = normalize(cross(vec3(0, 1, 0), forward.xyz));
    vec3 n = worldNormal();
    normal = vec3(dot(n, right), dot(n, cross(forward.xyz, right)), -dot(n, forward.xyz));
    paint = toLight((vertexColor * tint * _Color).rgb);
    surface = vertexSurface.xyz;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

const vec3 toLamp = vec3(-0.36, 0.56, 0.746);

void main()
{
    vec3 n = normalize(normal);
    vec3 around = mix(vec3(0.5, 0.42, 0.44), vec3(0.56, 0.62, 0.72), n.y * 0.5 + 0.5);
    vec3 light = paint * (around + vec3(0.74, 0.68, 0.58) * max(dot(n, toLamp) * 0.88 + 0.12, 0.0) + surface.z * 2.0);

    vec3 mirrored = vec3(2.0 * n.z * n.xy, 2.0 * n.z * n.z - 1.0);
    float smoothness = 1.0 - surface.x;
    float spot = pow(max(dot(mirrored, toLamp), 0.0), 60.0 * smoothness) * smoothness * smoothness;
    float edge = 1.0 - max(n.z, 0.0);
    light += mix(vec3(0.7), paint + 0.2, surface.y) * (spot + edge * edge * edge * smoothness * 0.3);
    pixel = vec4(mix(toScreen(min(light, 1.0)), _ColorOverride.rgb, _ColorOverrideAlpha), 1.0);
}
