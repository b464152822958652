//: shader "Hidden/GroundMap"
// The whole map's ground in the evening light, seen from above, for the lowest tier: opacity is how much of it is the sun's.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#define BAKED
#include "ground"
#include "light"
#include "soil"

void main() {
    vec3 p = vec3(ground.xy + uv / ground.z, 0).xzy;
    p.y = texture(_HeightMap, uv).r * groundSize.x + ground.w;
    vec4 bent = texture(_NormalMap, uv);
    vec3 n = vec3(bent.x * 2. - 1., 0, bent.y * 2. - 1.);
    n.y = sqrt(max(1. - dot(n, n), .01));
    vec4 c = soil(p, n);
    result = vec4(sqrt(min(c.rgb * .25, 1.)), bent.a < .5 ? 0. : .4 + .6 * overHills(p) * step(0., dot(n, sun.xyz)));
}
#endif
