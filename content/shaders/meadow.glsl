//: shader "Hidden/Meadow"
// The whole map's ground without its tracks, seen from above, with how much grass grows: blades take their colour from it.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#include "ground"

void main() {
    float gloss, grassy;
    vec3 p = groundAt(uv), n = groundNormal(p.xz), c = groundColor(p, n, false, gloss, grassy);
    groundColor(p, n, true, gloss, grassy);
    result = vec4(sqrt(c), grassy * step(.5, texture(_NormalMap, uv).a));
}
#endif
