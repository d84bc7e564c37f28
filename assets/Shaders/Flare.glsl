// A spot of light on the line from the sun through the middle of the picture. The instance's position is the direction
// to the sun; a vertex holds its corner and the spot's size, and as uv the spot's place on the line and its sharpness.
#pragma shader "Zipvale/Flare"
#pragma queue 4000
#pragma blend add
#pragma cull off
#pragma depth test

#include "Include/View"

between vec2 corner;
between vec4 color;
between float sharpness;

#pragma vertex
#include "Include/Vertex"

void main()
{
    corner = vertexPosition.xy;
    sharpness = vertexUv.y;
    vec4 sun = viewProjection * vec4(placementX.w, placementY.w, placementZ.w, 0);
    if (sun.w <= 0.0)
    {
        gl_Position = vec4(2, 2, 2, 1);
        return;
    }

    // Fades while the sun leaves the picture.
    vec2 middle = sun.xy / sun.w;
    float inside = clamp(1.4 - max(abs(middle.x), abs(middle.y)), 0.0, 0.4) / 0.4;
    color = vertexColor * tint * inside;

    // The sun itself stands behind everything, its reflections in front.
    vec2 size = vertexPosition.z * vec2(screen.y / screen.x, 1);
    gl_Position = vec4(middle * vertexUv.x + corner * size, vertexUv.x == 1.0 ? 0.999999 : -1.0, 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    float distance = length(corner);
    float glow = pow(max(1.0 - distance, 0.0), 2.5);
    float disc = (1.0 - smoothstep(0.94, 1.0, distance)) * (0.35 + 0.65 * distance * distance);
    pixel = vec4(color.rgb * color.a * mix(glow, disc, sharpness), 0);
}
