#pragma shader "Tavro Studios/Clipped Height 3D Text Shader"
#define CLIP_AXIS y
#define LETTERS
#include "Include/Clipped"
