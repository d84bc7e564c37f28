#pragma shader "Tavro Studios/Clipped Width 3D Text Shader"
#define CLIP_AXIS x
#define LETTERS
#include "Include/Clipped"
