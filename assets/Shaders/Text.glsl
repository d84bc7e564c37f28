#pragma shader "Zipvale/Text"
#pragma queue 3000
#pragma blend alpha
#pragma cull off
#pragma depth test
#pragma keywords MATERIAL_COLOR

#include "Include/View"

uniform vec4 _Color = vec4(1);
uniform vec4 _ColorOverride = vec4(1);
uniform float _ColorOverrideAlpha = 0;
uniform sampler2D _MainTexture;

between vec2 uv;
between vec4 color;
between float edge;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = vertexUv;
#ifdef MATERIAL_COLOR
    color = tint * _Color;
#else
    color = vertexColor * tint * _Color;
#endif
    color.rgb = mix(color.rgb, _ColorOverride.rgb, _ColorOverrideAlpha);
    edge = vertexSurface.x;
    gl_Position = viewProjection * vec4(worldPosition(), 1);
}

#pragma fragment
#include "Include/Letters"

out vec4 pixel;

void main()
{
    float alpha = color.a * letterCoverage(texture(_MainTexture, uv).r, edge);
    pixel = vec4(color.rgb * alpha, alpha);
}
