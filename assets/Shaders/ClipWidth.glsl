#pragma shader "Tavro Studios/Clip Width Alpha"
#define CLIP_AXIS x
#include "Include/Clipped"
