//: shader "Hidden/Copy"
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source;
void main() { result = texture(_Source, uv); }
#endif
