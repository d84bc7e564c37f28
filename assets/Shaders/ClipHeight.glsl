#pragma shader "Tavro Studios/Clip Height Alpha"
#define CLIP_AXIS y
#include "Include/Clipped"
