//: shader "Hidden/SkyMap"
// The whole sky as a round picture, the zenith in its middle: drawn once, since its clouds are costly.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
float hash3(vec3 p) { p = fract(p * vec3(.1031, .1030, .0973)); p += dot(p, p.yxz + 33.33); return fract((p.x + p.y) * p.z); }
float noise3(vec3 p) {
    vec3 i = floor(p), f = fract(p); f = f * f * (3. - 2. * f);
    return mix(mix(mix(hash3(i), hash3(i + vec3(1, 0, 0)), f.x), mix(hash3(i + vec3(0, 1, 0)), hash3(i + vec3(1, 1, 0)), f.x), f.y),
        mix(mix(hash3(i + vec3(0, 0, 1)), hash3(i + vec3(1, 0, 1)), f.x), mix(hash3(i + vec3(0, 1, 1)), hash3(i + vec3(1, 1, 1)), f.x), f.y), f.z);
}
float noise2(vec2 p) {
    vec2 i = floor(p), f = fract(p); f = f * f * (3. - 2. * f);
    return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}
float layers(vec2 p) {
    float sum = 0., share = .5;
    for (int i = 0; i < 4; i++) { sum += share * noise2(p); p = p * 2.03 + vec2(11.3, 5.7); share *= .5; }
    return sum / .9375;
}

float thickness(vec3 p, int fineness) {
    float h = (p.y - clouds.x) / (clouds.y - clouds.x);
    if (h < 0. || h > 1.) return 0.;
    vec3 q = p * .00135 + vec3(3.7, 0, 1.3);
    float big = noise3(q * .55 + vec3(9.1, 0, 4.)), sum = 0., share = .5, all = 0.;
    for (int i = 0; i < fineness; i++) { sum += share * noise3(q); all += share; q = q * 2.17 + vec3(3.1, 1.7, .3); share *= .5; }
    float edge = smoothstep(0., .12, h) * smoothstep(1., .25, h);
    return max(0., sum / all * .75 + big * .42 - .69 + .10 * edge - .22 * h) * edge;
}

void main() {
    vec2 p = uv * 2. - 1.;
    float r = min(dot(p, p), 1.);
    vec3 d = vec3(p * 2., 1. - r).xzy / (1. + r);
    d = normalize(vec3(d.x, max(d.y, 0.), d.z));
    vec3 c = sky(d);
    float clear = 1., toSun = max(dot(d, sun.xyz), 0.);
    if (d.y > .004) {
        // Thin streaks high up, then the heaps below them.
        vec2 plane = d.xz / (d.y + .10);
        float streak = smoothstep(.50, .86, layers(plane * vec2(.55, 1.5) + layers(plane * .9) * 1.1)) * smoothstep(.02, .25, d.y);
        c = mix(c, mix(vec3(.92, .80, .76), vec3(1.35, .66, .30), pow(toSun, 3.)), streak * .30);
        float from = clouds.x / d.y, to = min(clouds.y / d.y, from + 2600.);
        if (from < 14000.) {
            const int steps = TIER == 0 ? 18 : 32;
            float stride = (to - from) / float(steps), start = TIER == 0 ? .5 : grain(gl_FragCoord.xy), left = 1.;
            vec3 light = vec3(0);
            for (int i = 0; i < steps; i++) {
                vec3 at = d * (from + (float(i) + start) * stride);
                float thick = thickness(at, 5);
                if (thick <= .001) continue;
                float before = 0.;
                for (int k = 1; k < 4; k++) before += thickness(at + sun.xyz * 27. * float(k * k), 3) * float(k);
                float lit = exp(-before * 4.), a = 1. - exp(-thick * stride * .060), h = (at.y - clouds.x) / (clouds.y - clouds.x);
                vec3 cloud = mix(vec3(.35, .36, .47), vec3(.57, .55, .64), h) + vec3(.55, .20, .02) * pow(toSun, 3.)
                    + vec3(1.95, .98, .42) * lit * (.85 + 1.5 * pow(toSun, 4.));
                light += left * a * cloud;
                left *= 1. - a;
                if (left < .02) break;
            }
            float near = exp(-from * .00017);
            c = mix(c, c * left + light, near);
            clear = mix(1., left * left, near);
        }
    }
    c = max(mix(vec3(dot(c, vec3(.2126, .7152, .0722))), c, 1.28), 0.) * .90;
    result = vec4(c, clear);
}
#endif
