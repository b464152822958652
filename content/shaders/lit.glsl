//: shader "Project/Lit"
//: also "Project/NoLOD/Lit"
//: also "Project/RimDissolve"
//: keywords _DISSOLVE_ON _RIM_ON
//: value _BaseColor 1 1 1 1
//: value _Surface 0
//: value _SrcBlend 1
//: value _DstBlend 0
//: value _OpaqueBlend 0
//: value _EdgeColor 0 0 0 0
//: value _EdgeWidth 0.5
//: value _EdgePower 2
#include "frame"
#include "model"
#include "light"

#ifdef VERTEX
out vec3 position, normal, color;
out vec4 finish;
out float fade;

void main() {
    position = blown(toWorld(vec4(inPosition, 1)));
    normal = toWorld(vec4(inNormal.xyz, 0));
    color = linear(inColor.rgb);
    finish = inFinish;
    fade = copyExtra.x;
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec3 position, normal, color;
in vec4 finish;
in float fade;
out vec4 result;
uniform vec4 _BaseColor;
uniform vec4 _EdgeColor;
uniform float _EdgeWidth, _EdgePower;
uniform vec4 _DissolveColor;
uniform float _DissolveAmount, _DissolveEdge;
uniform float _OpaqueBlend;

void main() {
#ifdef DEPTH_ONLY
#ifdef _DISSOLVE_ON
    if (hash(floor(position.xy * 24. + position.z * 17.)) < _DissolveAmount) discard;
#endif
#else
    if (fade > 0. && grain(gl_FragCoord.xy) < fade) discard;
    if (fade < 0. && grain(gl_FragCoord.xy) >= 1. + fade) discard;
    vec3 n = normalize(normal);
    vec4 c = shade(color * _BaseColor.rgb, n, position, finish.y, finish.w, finish.z * 4.);
#if defined(_RIM_ON) || defined(_DISSOLVE_ON)
    float rim = pow(1. - max(dot(n, normalize(eye.xyz - position)), 0.), max(_EdgePower, .5));
    c.rgb += _EdgeColor.rgb * smoothstep(1. - _EdgeWidth, 1., rim);
#endif
#ifdef _DISSOLVE_ON
    float left = hash(floor(position.xy * 24. + position.z * 17.)) - _DissolveAmount;
    if (left < 0.) discard;
    c.rgb += _DissolveColor.rgb * smoothstep(_DissolveEdge, 0., left) * step(1e-4, _DissolveAmount);
#endif
    result = develop(vec4(c.rgb, _OpaqueBlend > .5 ? _BaseColor.a : c.a));
#endif
}
#endif
