//: shader "Hidden/Occlusion"
// How open the surroundings of each point are, near and a little farther away.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#if PASS == 0
uniform sampler2D _Depth;
#else
uniform sampler2DMS _Depth;
#endif

vec3 placeAt(vec2 u) {
    ivec2 p = ivec2(clamp(u, vec2(0), vec2(.9999)) * screen.xy);
    vec4 w = fromClip * vec4((vec2(p) + .5) * screen.zw * 2. - 1., texelFetch(_Depth, p, 0).r * 2. - 1., 1);
    return w.xyz / w.w;
}

void main() {
    ivec2 pixel = ivec2(uv * screen.xy);
    if (texelFetch(_Depth, pixel, 0).r > .99999) { result = vec4(1); return; }
    vec3 p = placeAt(uv);
    vec2 e = screen.zw;
    // The nearer neighbour on each side, or edges would get wrong slopes.
    vec3 l = p - placeAt(uv - vec2(e.x, 0)), r = placeAt(uv + vec2(e.x, 0)) - p, d = p - placeAt(uv - vec2(0, e.y)), u = placeAt(uv + vec2(0, e.y)) - p;
    vec3 n = normalize(cross(dot(l, l) < dot(r, r) ? l : r, dot(d, d) < dot(u, u) ? d : u));
    if (dot(n, eye.xyz - p) < 0.) n = -n;
    float far = length(p - eye.xyz);
    // Sixteen neighbours look into different directions and are joined afterwards.
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float turn = float((cell.x * 5 + cell.y * 7) & 15) / 16. * 6.2832, jitter = float((cell.x * 3 + cell.y * 11) & 15) / 16.;
    vec3 a = normalize(cross(n, vec3(.3, .9, .2))), b = cross(n, a);
    float closed = 0.;
    const int taps = 8;
    for (int k = 0; k < 2; k++) {
        float reach = k == 0 ? clamp(far * .035, .10, .5) : clamp(far * .12, .5, 2.6);
        for (int i = 0; i < taps; i++) {
            float s = (float(i) + .5) / float(taps), g = turn + float(i) * 2.39996 + float(k);
            vec3 q = p + n * reach * .04 + (a * cos(g) * sqrt(s) + b * sin(g) * sqrt(s) + n * sqrt(1. - s)) * reach * (.25 + .75 * fract(s * 5.3 + jitter));
            vec4 c = toClip * vec4(q, 1);
            float behind = length(q - eye.xyz) - length(placeAt(c.xy / c.w * .5 + .5) - eye.xyz);
            closed += step(reach * .03, behind) * smoothstep(reach * 2.2, reach * .8, behind);
        }
    }
    result = vec4(pow(1. - closed / float(taps * 2), 1.5), far, 0, 1);
}
#endif
