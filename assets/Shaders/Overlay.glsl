#pragma shader "Zipvale/Overlay"
#pragma blend alpha
#include "Include/Cover"
