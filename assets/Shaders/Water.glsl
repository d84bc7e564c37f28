// Water and ice: the vertex colour, with the sky and the mirrored scene in it.
#pragma shader "Zipvale/Water"
#pragma lit
#include "Include/View"

uniform float _Ripple = 1; // 0 is ice
uniform vec2 _Flow = vec2(0); // units a second, along x and z
uniform float _Mirror = 0.45; // strength of the reflection, which is largest at grazing angles
uniform float _HasReflection = 0;
uniform sampler2D _ReflectionTex;

between vec3 position;
between vec3 paint;
between vec4 clip;

#pragma vertex
#include "Include/Vertex"

void main()
{
    position = worldPosition();
    paint = toLight((vertexColor * tint).rgb);
    clip = viewProjection * vec4(position, 1);
    gl_Position = clip;
}

#pragma fragment
#include "Include/Light"

out vec4 pixel;

void main()
{
    vec3 away = position - eye.xyz;
    float distance = length(away);
    vec3 view = away / distance;

    // Crossing waves, faded out with distance to avoid flicker.
    vec2 at = (position.xz - _Flow * eye.w) * 0.11;
    vec2 bent = at + sin(at.yx * 0.63 + eye.w * vec2(0.9, 0.7)) * 1.3;
    vec2 wave = sin(vec2(bent.x + bent.y * 0.4, bent.y * 1.3 - bent.x * 0.3) + eye.w * vec2(1.3, 1.7));
    float near = _Ripple * clamp(1.3 - distance / 700.0, 0.0, 1.0);
    vec3 n = normalize(vec3(wave.x * 0.05 * near, 1.0, wave.y * 0.05 * near));

    float sun = sunshine(position + vec3(0.0, sunColor.w, 0.0), distance);
    vec3 own = paint * (skyLight.rgb + sunColor.rgb * (0.2 + max(toSun.y, 0.0) * sun));

    vec3 mirrored = reflect(view, n);
    vec3 seen = skyAt(mirrored.y);
    if (_HasReflection > 0.0)
    {
        vec2 uv = clip.xy / clip.w * 0.5 + 0.5 + wave * 0.005 * near;
        seen = toLight(texture(_ReflectionTex, clamp(uv, 0.002, 0.998)).rgb);
    }

    float grazing = 1.0 - clamp(-view.y, 0.0, 1.0);
    vec3 result = mix(own, seen * mix(vec3(1.0), paint, 0.55), _Mirror * (0.6 + 0.8 * grazing * grazing));

    // Bright crests, as in a picture book, and the sun's glitter.
    result += smoothstep(0.86, 0.95, wave.x * wave.y) * 0.3 * near;
    result += sunColor.rgb * sun * pow(max(dot(mirrored, toSun.xyz), 0.0), 300.0);
    pixel = vec4(toScreen(toneOf(throughHaze(result, distance))), 1.0);
}
