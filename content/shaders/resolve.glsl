//: shader "Hidden/Resolve"
// Several samples become one point, each the less important the brighter it is; what stands close together gets darker.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#if PASS == 0
uniform sampler2D _Source;
#else
uniform sampler2DMS _Source;
#endif
uniform sampler2D _Near;
uniform vec4 _Place; // samples, share of occlusion

void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    float open = mix(1., texture(_Near, uv).r, _Place.y);
    vec3 sum = vec3(0);
    float all = 0.;
#if PASS == 0
    const int samples = 1;
#else
    int samples = int(_Place.x);
#endif
    for (int i = 0; i < samples; i++) {
        vec4 c = texelFetch(_Source, at, PASS == 0 ? 0 : i);
        c.rgb *= 1. - (1. - open) * (c.a * .95 + .14 * step(.001, c.a));
        float share = 1. / (1. + max(c.r, max(c.g, c.b)));
        sum += c.rgb * share;
        all += share;
    }
    result = vec4(min(sum / all, vec3(60)), 1);
}
#endif
