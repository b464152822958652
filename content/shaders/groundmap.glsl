//: shader "Hidden/GroundMap"
// The whole map's ground seen from above, for the lowest tier: the root of its colour. Its opacity tells holes, 0, and paving, 1, from all else.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#include "ground"

void main() {
    float gloss, grassy;
    vec3 p = groundAt(uv);
    vec4 laid = paint(p.xz);
    float paved = smoothstep(.35, .65, laid.b) * smoothstep(.48, .54, laid.g);
    result = vec4(sqrt(groundColor(p, groundNormal(p.xz), true, gloss, grassy)), texture(_NormalMap, uv).a * (.7 + .3 * paved));
}
#endif
