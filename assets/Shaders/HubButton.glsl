#pragma shader "Zipvale/HubButton"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

uniform vec4 _Color = vec4(1);

// The icon shows as far as the mask is opaque; the outline lies on top.
uniform sampler2D _MaskTex;
uniform sampler2D _OutlineTex;

// How far it all turns white.
uniform float _FlashAmount = 0;

#define MATERIAL_COLOR _Color
#include "Include/Picture"

out vec4 pixel;

// Downloaded pictures have no mipmaps, and are larger than the button: four samples cover the pixel.
vec4 shrunk(sampler2D picture)
{
    vec2 step = fwidth(uv) / 4;
    vec2 across = vec2(step.x, -step.y);
    return (texture(picture, uv + step) + texture(picture, uv - step)
        + texture(picture, uv + across) + texture(picture, uv - across)) / 4;
}

void main()
{
    vec4 outline = shrunk(_OutlineTex);
    vec4 picture = outline + shrunk(_MainTexture) * shrunk(_MaskTex).a * (1 - outline.a);
    picture.rgb = mix(picture.rgb, vec3(picture.a), _FlashAmount);
    pixel = picture * vec4(color.rgb, 1) * color.a;
}
