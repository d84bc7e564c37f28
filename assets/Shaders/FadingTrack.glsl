// Matte paint in the sun that fades out at both ends, along the mesh's own z axis.
#pragma shader "Zipvale/FadingTrack"
#pragma queue 3000
#pragma blend alpha
#pragma depth test write
#pragma lit

#include "Include/View"

// The track is opaque up to each start distance, and transparent from the end distance on.
uniform float _FrontFadeStartDistance = 1e6;
uniform float _FrontFadeEndDistance = 2e6;
uniform float _BackFadeStartDistance = -1e6;
uniform float _BackFadeEndDistance = -2e6;

between vec3 position;
between vec3 normal;
between vec3 paint;
between float along;

#pragma vertex
#include "Include/Vertex"

void main()
{
    position = worldPosition();
    normal = worldNormal();
    paint = toLight(vertexColor.rgb * tint.rgb);
    along = vertexPosition.z;
    gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment
#include "Include/Light"

out vec4 pixel;

float fade(float start, float end)
{
    return smoothstep(0.0, 1.0, (end - along) / (end - start));
}

void main()
{
    float alpha = fade(_FrontFadeStartDistance, _FrontFadeEndDistance) * fade(_BackFadeStartDistance, _BackFadeEndDistance);
    if (alpha <= 0.0)
    {
        discard;
    }

    vec3 n = normalize(normal);
    float lit = clamp(dot(n, toSun.xyz), 0.0, 1.0) * sunshine(position + n * sunColor.w, length(position - eye.xyz));
    pixel = vec4(toScreen(toneOf(paint * (skylight(n) + sunColor.rgb * lit))), 1) * alpha;
}
