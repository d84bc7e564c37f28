#pragma shader "Zipvale/Lit"
#pragma lit
#pragma simplifiable
#pragma keywords RAINBOW TEXTURED GLOSSY

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;
uniform float _Fill = 0; // light from the viewer where the sun is missing: for faces and steam
uniform float _RainbowSaturationRatio = 0;
uniform float _UvSpeed = 50; // 100 runs through all colours four times a second
uniform sampler2D _MainTexture;
uniform vec4 _MainTextureTiling = vec4(1, 1, 0, 0);

// Weaker devices light vertex by vertex. The middle tier does so twice, with and without sun, and the shadow map mixes
// the two results for each pixel.
#if defined(TIER_LOW) || defined(TIER_MID) && !defined(GLOSSY)
#define BY_VERTEX
#endif

#ifdef TEXTURED
between vec2 uv;
#endif
between vec3 paint;
#ifndef TIER_LOW
between vec3 position;
#endif
#ifndef BY_VERTEX
between vec3 normal;
between vec3 surface;
#elif defined(TIER_MID)
between vec3 shadedPaint;
#endif

#include "Include/Paint"

#pragma vertex
#include "Include/Vertex"

void main()
{
    vec3 place = worldPosition();
    vec3 color = mix((vertexColor * tint * _Color).rgb, _ColorOverride.rgb, _ColorOverrideAlpha);
#ifdef RAINBOW
    // Strong paint takes the rainbow; pale skin, white eyes and dark pupils stay themselves.
    float hue = (vertexPosition.z + vertexPosition.y) * 0.3 + eye.w * _UvSpeed * 0.04;
    vec3 rainbow = clamp(abs(fract(hue + vec3(0, 2, 1) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0) * 0.8 + 0.2;
    float brightest = max(color.r, max(color.g, color.b));
    float strength = 1.0 - min(color.r, min(color.g, color.b)) / max(brightest, 0.3);
    float share = smoothstep(0.36, 0.5, strength) * smoothstep(0.2, 0.35, brightest);
    color = mix(color, rainbow * (0.55 + 0.45 * brightest), share * _RainbowSaturationRatio);
#endif
    paint = toLight(color);
#ifdef TEXTURED
    uv = vertexUv * _MainTextureTiling.xy + _MainTextureTiling.zw;
#endif
    vec3 n = worldNormal();
#ifdef BY_VERTEX
#ifdef TIER_MID
    position = place + n * sunColor.w;
    shadedPaint = paintedColor(paint, vertexSurface.xyz, place, n, _Fill, 0.0);
#endif
    paint = paintedColor(paint, vertexSurface.xyz, place, n, _Fill, 1.0);
#else
    position = place;
    normal = n;
    surface = vertexSurface.xyz;
#endif
    gl_Position = viewProjection * vec4(place, 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
#ifdef TEXTURED
    vec3 picture = texture(_MainTexture, uv).rgb;
#else
    const vec3 picture = vec3(1);
#endif
#ifdef TIER_LOW
    pixel = vec4(paint * picture, 1);
#elif defined(BY_VERTEX)
    pixel = vec4(mix(shadedPaint, paint, sunshine(position, distance(position, eye.xyz))) * picture, 1);
#else
    vec3 n = normalize(normal);
    bool facesSun = dot(n, toSun.xyz) > -0.14;
    float unshaded = facesSun ? sunshine(position + n * sunColor.w, distance(position, eye.xyz)) : 0.0;
    pixel = vec4(paintedColor(paint * toLight(picture), surface, position, n, _Fill, unshaded), 1);
#endif
}
