#pragma shader "Zipvale/Copy"
#include "Include/Cover"
