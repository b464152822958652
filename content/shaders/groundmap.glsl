//: shader "Hidden/GroundMap"
// The whole map's ground seen from above, for the lowest tier: the root of its colour, and no opacity over holes.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#include "ground"

void main() {
    float gloss, grassy;
    vec3 p = groundAt(uv);
    result = vec4(sqrt(groundColor(p, groundNormal(p.xz), true, gloss, grassy)), texture(_NormalMap, uv).a);
}
#endif
