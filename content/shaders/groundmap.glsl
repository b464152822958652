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
    vec3 n = groundNormal(p.xz), color = groundColor(p, n, true, gloss, grassy);
    // Smaller blocks than these are lost between the map's points.
    split(p * .4, texture(_Noise, p.xz * noiseClose).rgb - .5, steepness(n), color, n);
    result = vec4(sqrt(color), texture(_NormalMap, uv).a * (.7 + .3 * paved));
}
#endif
