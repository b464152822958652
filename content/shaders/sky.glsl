//: shader "Hidden/Sky"
//: cull off
//: depth keep
// Pass 1 is for where the sea may go on beyond the map.
#define FAR .99999
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _SkyMap, _Noise;
#include "light"
#include "sea"

void main() {
    vec3 d = normalize(rayAt(uv));
#if PASS == 1
    if (d.y < -.0008) {
        float above = eye.y - groundSize.w;
        vec3 rim = texture(_SkyMap, normalize(d.xz) * .9985 * .5 + .5).rgb;
        result = develop(vec4(mix(rim, seaColor(eye.xyz + d * min(above / -d.y, 30000.), 9., 0., 1.).rgb, smoothstep(0., .05, -d.y)), 0));
        return;
    }
#endif
    vec3 up = normalize(vec3(d.x, max(d.y, .001), d.z));
    vec4 c = texture(_SkyMap, up.xz / (1. + up.y) * .5 + .5);
    if (ownAir.w > 0.) c = vec4(backdrop(d), 0);
    vec3 disc = vec3(26., 17., 8.) * smoothstep(.99982, .99995, dot(d, sun.xyz)) * c.a;
    result = develop(vec4(c.rgb + disc, 0));
}
#endif
