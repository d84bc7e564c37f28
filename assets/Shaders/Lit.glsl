#pragma shader "Zipvale/Lit"
#pragma lit

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;
uniform sampler2D _MainTexture;
uniform vec4 _MainTextureTiling = vec4(1, 1, 0, 0);

between vec3 position;
between vec3 normal;
between vec2 uv;
between vec4 paint;
between vec3 surface;

#pragma vertex
#include "Include/Vertex"

void main()
{
    position = worldPosition();
    normal = worldNormal();
    uv = vertexUv * _MainTextureTiling.xy + _MainTextureTiling.zw;
    vec4 color = mix(vertexColor * tint * _Color, vec4(_ColorOverride.rgb, 1), _ColorOverrideAlpha);
    paint = vec4(toLight(color.rgb), color.a);
    surface = vertexSurface.xyz;
    gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment
#include "Include/Light"

out vec4 pixel;

void main()
{
    vec3 n = normalize(normal);
    vec3 away = position - eye.xyz;
    float distance = length(away);
    vec3 view = away / distance;
    vec3 color = paint.rgb * toLight(texture(_MainTexture, uv).rgb);
    float roughness = surface.x;
    float metalness = surface.y;

    float facing = dot(n, toSun.xyz);
    // The sun reaches a little round the edge: toys have no hard night side.
    float lit = clamp(facing * 0.85 + 0.15, 0.0, 1.0);
    float sun = lit > 0.0 ? lit * sunshine(position + n * 0.03, distance) : 0.0;
    vec3 light = skylight(n) + sunColor.rgb * sun;
    vec3 result = color * light * (1.0 - metalness * 0.5);

    // Gloss: the sky seen in the surface, more of it at grazing angles, and the sun as a bright spot.
    vec3 mirrored = reflect(view, n);
    float edge = 1.0 - clamp(-dot(view, n), 0.0, 1.0);
    float smoothness = 1.0 - roughness;
    float fresnel = edge * edge * edge * edge;
    vec3 sheen = mix(vec3(0.04), color, metalness) + fresnel * smoothness * 0.5;
    float skyline = smoothstep(-0.1 - roughness, 0.1 + roughness, mirrored.y);
    vec3 around = mix(groundLight.rgb * 0.6, skyAt(mirrored.y), skyline);
    float shine = exp2((6.0 - 9.0 * roughness) * 1.4);
    float spot = pow(max(dot(mirrored, toSun.xyz), 0.0), shine * 4.0);
    result += sheen * (around * smoothness + sunColor.rgb * spot * shine * 0.25 * sun);

    result += color * surface.z * 2.0;
    pixel = vec4(toScreen(toneOf(throughHaze(result, distance))), 1.0);
}
