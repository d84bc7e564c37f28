#pragma shader "Zipvale/Clip Alpha World Text"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
uniform vec4 _MainTextureTiling = vec4(1, 1, 0, 0);

// Only what lies between these positions in world space is drawn; each pair may be in either order.
uniform float _PositionTopVertical = 1e9;
uniform float _PositionBottomVertical = -1e9;
uniform float _PositionTopHorizontal = 1e9;
uniform float _PositionBottomHorizontal = -1e9;

between vec2 uv;
between vec4 color;
between vec2 place;

#pragma vertex
#include "Include/Vertex"

void main()
{
    vec3 position = worldPosition();
    place = position.xy;
    uv = vertexUv * _MainTextureTiling.xy + _MainTextureTiling.zw;
    color = vertexColor * tint * _Color;
    gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment

out vec4 pixel;

bool isBetween(float value, float a, float b)
{
    return value >= min(a, b) && value <= max(a, b);
}

void main()
{
    // Read before anything is discarded, or the mipmap level would be undefined.
    vec4 picture = texture(_MainTexture, uv);
    if (!isBetween(place.y, _PositionBottomVertical, _PositionTopVertical)
        || !isBetween(place.x, _PositionBottomHorizontal, _PositionTopHorizontal))
    {
        discard;
    }

    // Textures have premultiplied alpha, and so has the output.
    pixel = picture * vec4(color.rgb, 1) * color.a;
}
