//: shader "Project/Water"
//: queue 2900
//: blend mix
//: cull off
//: value _Calm 0
// Sea, lakes and pools: clear over sand, deep blue farther out, foam where it meets land.
#include "frame"
#include "model"
#include "light"

#ifdef VERTEX
out vec3 position;
void main() {
    position = toWorld(vec4(inPosition, 1));
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec3 position;
out vec4 result;
uniform sampler2D _Noise, _HeightMap;
uniform float _Calm;

float waves(vec2 p) {
    float t = eye.w;
    float h = texture(_Noise, p * .0086 + t * .0035).g * .9;
#if TIER > 0
    h += texture(_Noise, p * vec2(.031, .037) - t * .008).g * .28;
#endif
    return h;
}

void main() {
    vec2 uv = (position.xz - ground.xy) * ground.z;
    bool inside = ground.z > 0. && all(equal(uv, clamp(uv, 0., 1.)));
    float deep = inside ? position.y - (texture(_HeightMap, uv).r * groundSize.x + ground.w) : 9.;
    vec3 toEye = normalize(eye.xyz - position);
    float far = distance(eye.xyz, position), e = .35 + far * .004;
    float a = waves(position.xz), b = waves(position.xz + vec2(e, 0)), c = waves(position.xz + vec2(0, e));
    float steep = (.55 * exp(-far * .0016) + .05) * (1. - .7 * _Calm);
    vec3 n = normalize(vec3((a - b) / e * steep * 2., 1, (a - c) / e * steep * 2.));
    if (toEye.y < 0.) n = -n;
    float lit = shadow(position, vec3(0, 1, 0));
    vec3 body = mix(hex(0x3FC1B4), hex(0x0F5573), 1. - exp(-deep * .42)) * (sunColor.rgb * .20 * lit + vec3(.50, .62, .78));
    float glance = .03 + .97 * pow(1. - max(dot(n, toEye), 0.), 5.);
    vec3 way = reflect(-toEye, n);
    way.y = abs(way.y) + .02;
    way = normalize(way);
    float warm = pow(max(dot(normalize(way.xz), normalize(sun.xz)), 0.), 14.);
    vec3 mirrored = mix(vec3(.20, .40, .50), sky(way), .25 + .75 * warm);
    vec3 color = mix(body, mirrored, clamp(glance * .8, 0., .62));
    vec3 middle = normalize(toEye + sun.xyz);
    float shine = max(dot(n, middle), 0.);
    color += sunColor.rgb * lit * (pow(shine, 420.) * 9. + pow(shine, 60.) * .36);

    float k = texture(_Noise, position.xz * .021).g, line = sin(deep * 4.2 - eye.w * 1.5 + k * 7.) * .5 + .5;
    float foam = smoothstep(.62, .95, line) * smoothstep(1.7, .2, deep) * smoothstep(.32, .6, texture(_Noise, position.xz * .07).g);
    foam = max(foam, smoothstep(.30, .08, deep + (k - .5) * .35)) * (1. - _Calm);
    color = mix(color, vec3(1.15, 1., .86) * (.55 + .5 * lit), foam * .85);
    float clear;
    color = throughAir(color, position, clear);
    result = develop(vec4(color, max(smoothstep(0., .9, deep + .12) * .96, foam * .9 * step(-.05, deep))));
}
#endif
