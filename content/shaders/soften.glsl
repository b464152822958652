//: shader "Hidden/Soften"
// 0 halves a picture, 1 doubles it softly, 2 draws rays away from the sun.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _Second;
uniform vec4 _Place;

void main() {
    vec2 p = 1. / vec2(textureSize(_Source, 0));
#if PASS == 0
    vec3 c = vec3(0);
    float all = 0.;
    for (int i = 0; i < 4; i++) {
        vec3 s = texture(_Source, uv + (vec2(i & 1, i >> 1) * 2. - 1.) * p).rgb;
        // One point that is no number would grow into a black square.
        if (any(isnan(s)) || any(isinf(s))) s = vec3(0);
        float share = _Place.x > 0. ? 1. / (1. + max(s.r, max(s.g, s.b))) : 1.;
        c += s * share;
        all += share;
    }
    result = vec4(c / all, 1);
#elif PASS == 1
    vec3 c = texture(_Source, uv).rgb * 4.;
    c += (texture(_Source, uv + vec2(p.x, 0)).rgb + texture(_Source, uv - vec2(p.x, 0)).rgb + texture(_Source, uv + vec2(0, p.y)).rgb + texture(_Source, uv - vec2(0, p.y)).rgb) * 2.;
    c += texture(_Source, uv + p).rgb + texture(_Source, uv - p).rgb + texture(_Source, uv + vec2(p.x, -p.y)).rgb + texture(_Source, uv + vec2(-p.x, p.y)).rgb;
    result = vec4(mix(texture(_Second, uv).rgb, c / 16., .72), 1);
#else
    vec2 way = _Place.xy - uv;
    vec3 sum = vec3(0);
    float share = 1., start = grain(gl_FragCoord.xy);
    for (int i = 0; i < 24; i++) {
        vec2 q = uv + way * (float(i) + start) / 24. * .85;
        sum += max(texture(_Source, clamp(q, .002, .998)).rgb - 1.15, 0.) * share;
        share *= .96;
    }
    result = vec4(min(sum / 24., vec3(1.5)) * vec3(1., .72, .42) * exp(-length(way) * 1.3), 1);
#endif
}
#endif
