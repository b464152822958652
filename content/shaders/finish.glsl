//: shader "Hidden/Finish"
// From light to colours: bloom, the film's curve, cool shadows and warm highlights, darker corners.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _Bloom, _Shafts;
uniform vec4 _Place; // sun on the screen, share of shafts, share of bloom

#include "smooth"

// Poison, death, closing eyes.
vec3 moody(vec3 c) {
    if (mood.x != 0.) {
        const vec3 k = vec3(.57735);
        c = c * cos(mood.x) + cross(k, c) * sin(mood.x) + k * dot(k, c) * (1. - cos(mood.x));
    }
    float grey = dot(c, eyeful);
    c = mix(vec3(grey), c, look.y);
    c = mix(c, grey * vec3(1.06, 1., .90), mood.y);
    c = clamp((c - .5) * look.z + .5, 0., 1.);
    float lid = abs(uv.y - .5) * 2.;
    return c * (1. - mood.z * smoothstep(hasMood.z * (1. - mood.z), hasMood.y * (1.15 - mood.z), lid));
}

void main() {
    vec2 p = 1. / vec2(textureSize(_Source, 0));
#if TIER == 0
    vec3 c = smoothed(p);
#else
    vec3 c = texture(_Source, uv).rgb;
    vec3 near = (texture(_Source, uv + vec2(p.x, 0)).rgb + texture(_Source, uv - vec2(p.x, 0)).rgb
        + texture(_Source, uv + vec2(0, p.y)).rgb + texture(_Source, uv - vec2(0, p.y)).rgb) * .25;
    c = max(c + clamp(c - near, -.06, .06) * .35, 0.);
    if (_Place.w > 0.) {
        vec3 soft = texture(_Bloom, uv).rgb;
        c += max(soft - .55, 0.) * .30 * _Place.w;
        c = mix(c, soft, .035);
    }
    if (_Place.z > 0.) c += texture(_Shafts, uv).rgb * _Place.z * .4;
    c = grade(c);
#endif
    if (hasMood.x > 0.) c = moody(c);
    vec2 q = uv - .5;
    float corner = dot(q * vec2(1., .95), q * vec2(1., .95)) * 1.9;
    // On finished colours, which are about the square root of light.
    c *= 1. - .30 * corner * sqrt(corner) * look.w;
    result = vec4(c + (grain(gl_FragCoord.xy) - .5) / 255., 1);
}
#endif
