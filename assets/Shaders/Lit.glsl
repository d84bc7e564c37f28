#pragma shader "Zipvale/Lit"
#pragma lit
#pragma keywords RAINBOW

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;
uniform float _RainbowSaturationRatio = 0;
uniform float _UvSpeed = 50; // 100 runs through all colours four times a second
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
#ifdef RAINBOW
    // Strong paint takes the rainbow; pale skin, white eyes and dark pupils stay themselves.
    float hue = (vertexPosition.z + vertexPosition.y) * 0.3 + eye.w * _UvSpeed * 0.04;
    vec3 rainbow = clamp(abs(fract(hue + vec3(0, 2, 1) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0) * 0.8 + 0.2;
    float brightest = max(color.r, max(color.g, color.b));
    float strength = 1.0 - min(color.r, min(color.g, color.b)) / max(brightest, 0.3);
    float share = smoothstep(0.36, 0.5, strength) * smoothstep(0.2, 0.35, brightest);
    color.rgb = mix(color.rgb, rainbow * (0.55 + 0.45 * brightest), share * _RainbowSaturationRatio);
#endif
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

    // The sun reaches a little round the edge: toys have no hard night side.
    float lit = clamp(dot(n, toSun.xyz) * 0.88 + 0.12, 0.0, 1.0);
    vec3 sun = lit > 0.0 ? sunColor.rgb * (lit * sunshine(position + n * sunColor.w, distance)) : vec3(0.0);
    float edge = 1.0 - clamp(-dot(view, n), 0.0, 1.0);
    float rim = edge * edge * edge;
    // Things stand among others of their kind, whose colour comes back to them: it keeps shadows from turning grey.
    vec3 bounced = color * sunColor.rgb * 0.2;
    vec3 result = color * (1.0 - metalness * 0.55) * (skylight(n) * (1.0 + rim) + bounced + sun);

    // Gloss: the sky and the sun seen in the surface, more of them at grazing angles.
    vec3 mirrored = reflect(view, n);
    float smoothness = 1.0 - roughness;
    float skyline = smoothstep(-0.05 - roughness * 0.6, 0.05 + roughness * 0.6, mirrored.y);
    vec3 around = mix(groundLight.rgb * 0.5, skyAt(mirrored.y), skyline);
    float shine = exp2(10.0 - 12.0 * roughness);
    float spot = pow(max(dot(mirrored, toSun.xyz), 0.0), shine) * (0.2 + shine * 0.06);
    vec3 sheen = mix(vec3(0.05), color, metalness) + rim * smoothness * 0.35;
    result += sheen * smoothness * (around + sun * spot);

    result += color * surface.z * 2.0;
    pixel = vec4(toScreen(toneOf(throughHaze(result, distance))), 1.0);
}
