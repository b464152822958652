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
//: keywords SPECIAL
// A wave of light runs over all that is solid: a bright front, height lines and edges glowing behind it. The sky stays as it is.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Metres;
uniform vec4 _pos, _dir, _mainColor;
uniform float _radius, _width, _angle, _power, _scanMaskIntensity, _colorIntensity, _blendMode;

#ifdef SPECIAL
uniform sampler2D _textureOverlayMask;
uniform vec4 _flatColorMask;       // power, intensity
uniform vec4 _masks;               // rims and their power, creases, a picture
uniform vec4 _textureOverlayPlace; // how often a metre, which of its smaller copies
uniform vec4 _middleColor, _trailColor, _gradient, _horizontalBarColor;
uniform vec4 _horizontalBar;       // how many, how thin
uniform float _debugMode, _normalSamples;
#endif

vec3 placeAt(ivec2 p) { return eye.xyz + rayAt((vec2(p) + .5) * screen.zw) * texelFetch(_Metres, clamp(p, ivec2(0), ivec2(screen.xy) - 1), 0).r; }

#ifdef SPECIAL
// Of both sides the one that lies on the same surface: where the depth goes on as it came.
vec3 slope(ivec2 p, ivec2 way, vec3 here) {
    vec3 after = placeAt(p + way) - here, before = here - placeAt(p - way);
    float a = dot(after, after), b = dot(before, before);
    if (_normalSamples > 1.) {
        vec3 farAfter = placeAt(p + 2 * way) - here, farBefore = here - placeAt(p - 2 * way);
        a = length(farAfter - 2. * after), b = length(farBefore - 2. * before);
    }
    return a < b ? after : before;
}

vec3 normalAt(ivec2 p, vec3 here) {
    if (_normalSamples < 1.) return normalize(cross(placeAt(p + ivec2(1, 0)) - here, placeAt(p + ivec2(0, 1)) - here));
    return normalize(cross(slope(p, ivec2(1, 0), here), slope(p, ivec2(0, 1), here)));
}

// How much the surfaces round a point turn, by the usual weights of three times three.
float crease(ivec2 p) {
    vec3 across = vec3(0), up = vec3(0);
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++) {
            ivec2 at = p + ivec2(x, y);
            vec3 n = normalAt(at, placeAt(at));
            across += n * float(x * (2 - abs(y)));
            up += n * float(y * (2 - abs(x)));
        }
    return smoothstep(.5, 2., sqrt(dot(across, across) + dot(up, up)));
}

// The picture lies on the ground, and stands on walls.
float patternAt(vec3 at, vec3 n) {
    vec3 side = abs(n);
    vec2 p = (side.y > .7 ? at.xz : side.x > side.z ? at.zy : at.xy) * _textureOverlayPlace.x;
    vec3 c = _textureOverlayPlace.y < 0. ? texture(_textureOverlayMask, p).rgb : textureLod(_textureOverlayMask, p, _textureOverlayPlace.y).rgb;
    return dot(c, eyeful);
}

vec3 colorAt(float t) {
    if (_gradient.x == 0.) return _mainColor.rgb;
    float way = pow(t, _gradient.y) * 2.;
    return way < 1. ? mix(_mainColor.rgb, _middleColor.rgb, way) : mix(_middleColor.rgb, _trailColor.rgb, way - 1.);
}
#endif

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
#ifdef SPECIAL
    vec3 n = normalAt(p, here), tone = colorAt(t);
#else
    vec3 n = normalize(cross(placeAt(p + ivec2(1, 0)) - here, placeAt(p + ivec2(0, 1)) - here)), tone = _mainColor.rgb;
#endif
    float y = here.y * 2., line = abs(fract(y + .5) - .5) / (fwidth(y) + .004), lines = smoothstep(1.4, .4, line) * smoothstep(.9, .35, fwidth(y)) * (1. - abs(n.y) * .9);
    float around = 0.;
    for (int i = 0; i < 4; i++) around += 1. / texelFetch(_Metres, clamp(p + ivec2(i == 0 ? 2 : i == 1 ? -2 : 0, i == 2 ? 2 : i == 3 ? -2 : 0), ivec2(0), ivec2(screen.xy) - 1), 0).r;
    float edge = smoothstep(.02, .10, abs(around * .25 * depth - 1.));
    // On sunny ground added light is lost, so the wave also covers what it runs over with its own deep colour.
    float off = smoothstep(1.2, 2.6, far), inked = (lines * .8 + edge) * _scanMaskIntensity;
#ifdef SPECIAL
    float flatCover = pow(trail, _flatColorMask.x) * _flatColorMask.y, marks = 0.;
    if (_masks.x > 0.) marks += pow(1. - abs(dot(n, normalize(here - eye.xyz))), _masks.y);
    if (_masks.z > 0.) marks += crease(p);
    if (_masks.w > 0.) marks += patternAt(here, n);
    inked += marks;
    float bar = _horizontalBar.x * step(fract(uv.y * _horizontalBar.y) * _horizontalBar.z, .5);
    tone = mix(tone, _horizontalBarColor.rgb, bar);
    inked += bar;
#else
    float flatCover = trail;
#endif
    vec3 deep = tone * tone * .55, bright = mix(tone, vec3(1), .25) * 1.5;
    float cover = clamp(flatCover * .52 + front * .7 + inked * trail * .6, 0., .92);
    vec3 light = mix(deep, bright, clamp(front + inked * (.35 + trail * .65), 0., 1.)) + vec3(1.1, 1., .8) * front * front * .9;
    float share = cover * sector * off * _colorIntensity;
#ifdef SPECIAL
    if (_debugMode > 0.) {
        vec3 shown = _debugMode == 1. ? vec3(sector * off) : _debugMode == 2. ? vec3(share) : _debugMode == 3. ? light : light * share;
        result = vec4(develop(vec4(shown, 0)).rgb, 1);
        return;
    }
#endif
    // Over the picture, added to it, or over a darkened one.
    result = vec4(develop(vec4(_blendMode == 3. ? light * .4 : light, 0)).rgb * share, _blendMode == 2. ? 0. : share);
}
#endif
