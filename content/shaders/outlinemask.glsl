//: shader "Project/Effect/OutlineMask"
//: color off
//: depth keep
//: stencil mark 1
//: cull off
#include "frame"
#include "model"

#ifdef VERTEX
const float before = .1; // metres before the shape itself, which is in the picture already

void main() {
    vec3 at = blown(toWorld(vec4(inPosition, 1)));
    gl_Position = toClip * vec4(at + normalize(eye.xyz - at) * before, 1);
}
#else
void main() { }
#endif
