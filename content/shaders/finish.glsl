//: shader "Hidden/Finish"
// From light to colours: bloom, the film's curve, cool shadows and warm highlights, darker corners.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _Bloom, _Shafts;
uniform vec4 _Place; // sun on the screen, share of shafts, share of bloom

vec3 film(vec3 x) { return clamp((x * (2.51 * x + .03)) / (x * (2.43 * x + .59) + .14), 0., 1.); }

void main() {
    vec3 c = texture(_Source, uv).rgb;
    const vec3 eyeful = vec3(.2126, .7152, .0722);
#if TIER > 0
    vec2 p = 1. / vec2(textureSize(_Source, 0));
    vec3 near = (texture(_Source, uv + vec2(p.x, 0)).rgb + texture(_Source, uv - vec2(p.x, 0)).rgb
        + texture(_Source, uv + vec2(0, p.y)).rgb + texture(_Source, uv - vec2(0, p.y)).rgb) * .25;
    c = max(c + clamp(c - near, -.06, .06) * .35, 0.);
#endif
    if (_Place.w > 0.) {
        vec3 soft = texture(_Bloom, uv).rgb;
        c += max(soft - .55, 0.) * .30 * _Place.w * filterColor.w;
        c = mix(c, soft, .035);
    }
    if (_Place.z > 0.) c += texture(_Shafts, uv).rgb * _Place.z;
    c *= look.x * filterColor.rgb;
    c = film(c * .80);
    float bright = dot(c, eyeful);
    c += mix(vec3(-.010, .004, .028), vec3(.022, .006, -.026), smoothstep(.1, .75, bright)) * .9;
    float spread = max(c.r, max(c.g, c.b)) - min(c.r, min(c.g, c.b));
    c = mix(vec3(bright), c, (1.10 - .28 * smoothstep(.35, .95, spread)) * look.y);
    vec2 q = uv - .5;
    float corner = dot(q * vec2(1., .95), q * vec2(1., .95)) * 1.9;
    c *= 1. - .62 * corner * sqrt(corner) * look.w;
    c = pow(max(c, 0.), vec3(1. / 2.2));
    c = mix(c, c * c * (3. - 2. * c), .10 + look.z - 1.);
    result = vec4(c + (grain(gl_FragCoord.xy) - .5) / 255., 1);
}
#endif
