// Things in their corners' own colours. With LOOKS they can glow at the rim and dissolve.
#include "frame"
#include "model"
#include "cheaplight"

uniform vec4 _BaseColor;
uniform float _OpaqueBlend;

// A shader that defines this before it includes "surface" draws "_MainTex" over the corners' colours.
#if defined(PICTURE) && !defined(DEPTH_ONLY)
#ifdef VERTEX
out vec2 spot;
#else
in vec2 spot;
uniform sampler2D _MainTex;
#endif
#endif

#ifdef VERTEX
out vec3 position, normal, color;
out vec4 finish;  // x: how far it has faded between two levels of detail; of leaves that make room, 1 more than the distance of whom the camera follows
out vec3 own;     // the place on the thing itself, in metres
out vec4 face;    // the way its face looks there, and how weathered it is

void main() {
    position = blown(toWorld(vec4(inPosition, 1)));
    gl_Position = toClip * vec4(position, 1);
    // What is wholly transparent must leave no depth either, or its occlusion would give it away.
    if (_OpaqueBlend > .5 && _BaseColor.a < .004) gl_Position = vec4(0, 0, 2, 1);
    own = inPosition * length(copyX.xyz);
    // Only what the wind moves makes room for whom the camera follows.
    finish = vec4(copyExtra.x > 1. && inFinish.x == 0. ? 0. : copyExtra.x, inFinish.yzw);
#ifndef DEPTH_ONLY
    normal = normalize(toWorld(vec4(inNormal.xyz, 0)));
    color = linear(inColor.rgb) * _BaseColor.rgb;
#ifdef _WINDDEBUGVIEW_ON
    color = windView(position, inFinish.x);
#endif
#ifdef PICTURE
    spot = inUV;
#endif
    face = vec4(inNormal.xyz, clamp(1. - inFinish.y * 2. - inFinish.w * 1.2, 0., 1.));
#if TIER == 0
    lightCorner(color, normal, position, inFinish.y, inFinish.z * 4.);
#endif
#endif
}
#else
in vec3 position, normal, color, own;
in vec4 finish, face;
out vec4 result;
uniform sampler2D _Noise;

// Stains and grain, so that large things are not flat paint. On walls they lie in layers. Bodies stay clean.
vec3 stains(float fineness) {
#ifdef SKINNED
    return vec3(0);
#else
    vec3 side = abs(face.xyz);
    vec2 p = side.y > .7 ? own.xz : vec2(side.x > side.z ? own.z : own.x, own.y * 1.9);
    return (texture(_Noise, p * fineness).rgb - .5) * face.w;
#endif
}

#ifdef LOOKS
uniform float _RIM_ON, _DISSOLVE_ON;
uniform vec4 _EdgeColor, _DissolveColor;
uniform float _EdgeWidth, _EdgePower, _DissolveAmount, _DissolveEdge;

const float brightestRim = 3.;

// Below 0 a place is gone. Holes open in patches that stay where they are on a moving body.
float leftOver() {
    float patches = textureLod(_Noise, (own.xy + own.z * vec2(.7, .4)) * .35, 0.).g;
    return _DISSOLVE_ON > 0. ? clamp(patches * 1.6 - .3, .002, .998) - _DissolveAmount : 1.;
}

vec3 looks(vec3 n) {
    float rim = pow(clamp(1. - dot(n, normalize(eye.xyz - position)), 0., 1.), max(_EdgePower, .5));
    float burning = _DissolveAmount > 0. ? step(leftOver(), _DissolveEdge) : 0.;
    // A colour far brighter than the sun would bloom over the whole body; it keeps its hue instead.
    vec3 edge = _EdgeColor.rgb / max(max(_EdgeColor.r, max(_EdgeColor.g, _EdgeColor.b)) / brightestRim, 1.);
    return edge * _RIM_ON * smoothstep(1. - _EdgeWidth, 1., rim) + _DissolveColor.rgb * burning;
}
#endif

#ifdef MIXED
const float clearingRadius = 1.5, clearingBorder = .9, farthestFollowed = 6., overhead = .7;

// A leaf that is nearer than whom the camera follows, and about before him. What reaches farther opens on all sides, but for the roof above.
bool hidesFollowed(float chance) {
    float reach = finish.x - 1.;
    vec3 away = position - eye.xyz;
    float ahead = dot(away, viewForward.xyz);
    if (reach > farthestFollowed && away.y - ahead * viewForward.y > overhead * (1. + chance)) return false;
    return ahead < reach && length(away - viewForward.xyz * ahead) < clearingRadius + clearingBorder * chance + max(reach - farthestFollowed, 0.);
}
#endif

void main() {
#ifdef LOOKS
    if (leftOver() < 0.) discard;
#endif
#ifdef MIXED
    float chance = grain(gl_FragCoord.xy);
    // The lowest tier doesn't blend its points, so leaves end there at a sharp edge.
    if (finish.x > 1. ? hidesFollowed(TIER == 0 ? .5 : chance) : chance < finish.x || chance >= 1. + finish.x) discard;
#endif
#ifndef DEPTH_ONLY
#if TIER == 0
    vec3 stain = stains(.07);
    vec4 c = vec4(lightPoint(position) * (1. + stain.r * vec3(.13, .18, .26) + stain.g * .14 + stain.b * .04), 0);
#ifdef PICTURE
    c.rgb *= texture(_MainTex, spot).rgb;
#endif
#else
    vec3 wide = stains(.045), fine = stains(.23);
    vec3 dye = color;
#ifdef PICTURE
    dye *= linear(texture(_MainTex, spot).rgb);
#endif
    vec3 paint = dye * (1. + wide.r * vec3(.30, .42, .62) + wide.g * .30 + fine.g * .20 + fine.b * .11);
    vec3 uneven = normalize(normalize(normal) + vec3(wide.g, wide.b * .5 + fine.g, fine.r) * .16);
    vec4 c = shade(paint, uneven, position, finish.y, finish.w, finish.z * 4.);
#endif
#ifdef LOOKS
    // The lowest tier's colours are finished, and about the square root of light.
    vec3 added = looks(normalize(normal));
    c.rgb = TIER == 0 ? mix(c.rgb, grade(c.rgb * c.rgb + added), min(dot(added, vec3(4)), 1.)) : c.rgb + added;
#endif
    result = vec4(c.rgb, _OpaqueBlend > .5 ? _BaseColor.a : c.a);
#if defined(MIXED) && TIER > 0
    // Few points among many others give way to them, so that most of the picture stays sharp.
    float away = finish.x > 1. ? float(hidesFollowed(1.)) : min(abs(finish.x) * 2., 1.);
    if (_OpaqueBlend < .5) result.a = marked(result.a, away);
#endif
#endif
}
#endif
