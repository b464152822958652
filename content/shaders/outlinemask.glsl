//: shader "Project/Effect/OutlineMask"
//: color off
//: depth always
//: depth keep
//: stencil mark 1
//: cull off
#include "frame"
#include "model"

#ifdef VERTEX
void main() { gl_Position = toClip * vec4(blown(toWorld(vec4(inPosition, 1))), 1); }
#else
void main() { }
#endif
