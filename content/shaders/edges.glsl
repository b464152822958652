//: shader "Hidden/Edges"
// Smooths the stairs of a finished picture.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source;
#include "smooth"

void main() { result = vec4(smoothed(1. / vec2(textureSize(_Source, 0))), 1); }
#endif
