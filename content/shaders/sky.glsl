//: shader "Hidden/Sky"
//: cull off
//: depth keep
#define FAR .99999
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _SkyMap;

void main() {
    vec3 d = normalize(rayAt(uv));
    vec3 up = normalize(vec3(d.x, max(d.y, .001), d.z));
    vec4 c = texture(_SkyMap, up.xz / (1. + up.y) * .5 + .5);
    vec3 disc = vec3(26., 17., 8.) * smoothstep(.99982, .99995, dot(d, sun.xyz)) * c.a;
    result = develop(vec4(c.rgb + disc, 0));
}
#endif
