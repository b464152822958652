//: shader "Hidden/Project/PostProcess/ScanEffect"
//: blend glow
//: depth off
//: cull off
//: value _mainColor .36 .84 .87 1
//: value _angle 360
//: value _width 14
//: value _colorIntensity 1
//: value _dir 0 0 1 0
//: value _power 1
//: value _scanMaskIntensity 1
//: value _blendMode 1
// A wave of light runs over all that is solid: a bright front, height lines and edges glowing behind it. The sky stays as it is.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Metres;
uniform vec4 _pos, _dir, _mainColor;
uniform float _radius, _width, _angle, _power, _scanMaskIntensity, _colorIntensity, _blendMode;

vec3 placeAt(ivec2 p) { return eye.xyz + rayAt((vec2(p) + .5) * screen.zw) * texelFetch(_Metres, clamp(p, ivec2(0), ivec2(screen.xy) - 1), 0).r; }

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy);
    float depth = texelFetch(_Metres, p, 0).r;
    result = vec4(0);
    if (depth > 400.) return;
    vec3 here = placeAt(p), way = here - _pos.xyz;
    float far = length(way), behind = _radius - far;
    if (behind < -.5 || behind > _width) return;
    float sector = _angle >= 360. ? 1. : smoothstep(cos(radians(_angle * .5)) - .01, cos(radians(_angle * .5)), dot(normalize(way.xz + 1e-4), normalize(_dir.xz + 1e-4)));
    float t = clamp(behind / _width, 0., 1.), trail = pow(1. - t, 1. + _power);
    // The very front is a thin line whose width holds on the screen.
    float thin = .05 + depth * .004, front = exp(-behind * behind / (thin * thin) * .5) + .55 * exp(-max(behind, 0.) * 2.2) * step(0., behind);
    // Height lines each half metre, as on a map, and edges where the depth jumps.
    vec3 n = normalize(cross(placeAt(p + ivec2(1, 0)) - here, placeAt(p + ivec2(0, 1)) - here));
    float y = here.y * 2., line = abs(fract(y + .5) - .5) / (fwidth(y) + .004), lines = smoothstep(1.4, .4, line) * smoothstep(.9, .35, fwidth(y)) * (1. - abs(n.y) * .9);
    float around = 0.;
    for (int i = 0; i < 4; i++) around += 1. / texelFetch(_Metres, clamp(p + ivec2(i == 0 ? 2 : i == 1 ? -2 : 0, i == 2 ? 2 : i == 3 ? -2 : 0), ivec2(0), ivec2(screen.xy) - 1), 0).r;
    float edge = smoothstep(.02, .10, abs(around * .25 * depth - 1.));
    // On sunny ground added light is lost, so the wave also covers what it runs over with its own deep colour.
    float off = smoothstep(1.2, 2.6, far), inked = (lines * .8 + edge) * _scanMaskIntensity;
    vec3 deep = _mainColor.rgb * _mainColor.rgb * .55, bright = mix(_mainColor.rgb, vec3(1), .25) * 1.5;
    float cover = clamp(trail * .52 + front * .7 + inked * trail * .6, 0., .92);
    vec3 light = mix(deep, bright, clamp(front + inked * (.35 + trail * .65), 0., 1.)) + vec3(1.1, 1., .8) * front * front * .9;
    float share = cover * sector * off * _colorIntensity;
    // Over the picture, added to it, or over a darkened one.
    result = vec4(develop(vec4(_blendMode == 3. ? light * .4 : light, 0)).rgb * share, _blendMode == 2. ? 0. : share);
}
#endif
