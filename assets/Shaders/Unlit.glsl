#pragma shader "Zipvale/Unlit"

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
uniform vec4 _MainTextureTiling = vec4(1, 1, 0, 0);

between vec2 uv;
between vec4 color;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv * _MainTextureTiling.xy + _MainTextureTiling.zw;
    color = vertexColor * tint * _Color;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    pixel = vec4(texture(_MainTexture, uv).rgb * color.rgb, 1);
}
