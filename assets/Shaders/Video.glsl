// A video on a camera's plane or in a render texture. On the far plane it is drawn after the sky, behind all
// opaque geometry.
#pragma shader "Zipvale/Video"
#pragma queue 2600
#pragma blend alpha
#pragma cull off
#pragma depth test

uniform sampler2D _MainTexture;
// xy: the surface's size divided by the picture's; z: depth; w: alpha.
uniform vec4 _Layout = vec4(1, 1, -1, 1);

between vec2 uv;

#pragma vertex
#include "Include/Vertex"

void main()
{
    uv = (vertexUv - 0.5) * _Layout.xy + 0.5;
    gl_Position = vec4(vertexPosition.xy, _Layout.z, 1);
}

#pragma fragment

out vec4 pixel;

void main()
{
    vec2 isInside = step(abs(uv - 0.5), vec2(0.5));
    pixel = vec4(texture(_MainTexture, uv).rgb, 1) * (_Layout.w * isInside.x * isInside.y);
}
