//: shader "Hidden/Meadow"
// The whole map's ground without its tracks, seen from above, with how much grass grows: blades take their colour from it.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#include "ground"

void main() {
    vec2 p = ground.xy + uv / ground.z;
    vec4 bent = texture(_NormalMap, uv);
    vec3 n = vec3(bent.x * 2. - 1., 0, bent.y * 2. - 1.);
    n.y = sqrt(max(1. - dot(n, n), .01));
    float h = texture(_HeightMap, uv).r * groundSize.x + ground.w, gloss, grassy, unused;
    vec3 c = groundColor(vec3(p.x, h, p.y), n, false, gloss, unused);
    groundColor(vec3(p.x, h, p.y), n, true, gloss, grassy);
    result = vec4(sqrt(c), grassy * step(.5, bent.a));
}
#endif
