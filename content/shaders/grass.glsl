//: shader "Hidden/Grass"
//: cull off
// Tufts of grass and flowers. Places are sown in order of importance: with distance the last ones sink into the ground.
#include "frame"
#include "cheaplight"

#ifdef VERTEX
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec4 inNormal;
layout(location = 2) in vec4 inColor;   // opacity: 0 the ground's own grass, half tall dry grass, 1 this colour
layout(location = 3) in vec4 inFinish;
layout(location = 4) in vec2 inUV;      // how far up the blade, its own brightness
layout(location = 8) in vec4 place;     // w: size
layout(location = 9) in vec4 nature;    // sine and cosine of its turn, importance, spare
uniform sampler2D _Meadow;
uniform vec4 _Place;                    // how far grass stands, how far it stands densely, how densely

out vec3 position, normal, color;
out float through;

vec3 pushed(vec4 by) {
    vec3 away = place.xyz - by.xyz;
    float force = 1. - smoothstep(0., by.w + 1e-3, length(away));
    return vec3(away.xz / (length(away.xz) + .05) * .45, -.3).xzy * force;
}

void main() {
    float far = distance(place.xyz, eye.xyz);
    // Blades are thinned out, and those left get broader.
    float share = min(1., pow(_Place.y / max(far, .1), 1.4)) * smoothstep(1., .8, far / _Place.x) * _Place.z + 1e-6;
    // Right before the eye it would hide everything, above all the own fighter.
    float size = place.w * clamp((share - nature.z) / share * 5., 0., 1.) * smoothstep(1., 2.4, far);
    vec3 p = vec3(inPosition.x * nature.y - inPosition.z * nature.x, inPosition.y, inPosition.x * nature.x + inPosition.z * nature.y);
    p.xz *= (TIER == 0 ? 1.3 : 1.) + far * .03;
    p = p * size + place.xyz;
    float way = inFinish.x * size;
#ifdef BREEZE
    p.xz += way * blowing(p);
#else
    p.xz += way * (.16 * wind.z * vec2(sin(eye.w * wind.w * 1.3 + p.x * .35 + p.z * .2), cos(eye.w * wind.w + p.z * .4)) + wind.xy);
#endif
    p += (pushed(benders[0]) + pushed(benders[1])) * inPosition.y * size;
    position = p;
    normal = vec3(inNormal.x * nature.y - inNormal.z * nature.x, inNormal.y, inNormal.x * nature.x + inNormal.z * nature.y);

    vec3 under = textureLod(_Meadow, (place.xz - ground.xy) * ground.z, 0.).rgb;
    under *= under;
    vec3 soil = under;
    float t = inUV.x;
    vec3 tip = mix(under * 1.35, hex(0xCFC070), .22);
    if (inColor.a > .25) {
        under = mix(under, hex(0x9A9440), .5);
        tip = mix(hex(0xCFA650), hex(0xE2C27A), clamp(t - .6, 0., 1.));
    }
    color = .87 * mix(under * .60, tip, clamp(t, 0., 1.)) * inUV.y;
    if (inColor.a > .75) color = linear(inColor.rgb);
#ifdef _WINDDEBUGVIEW_ON
    color = windView(p, way);
#endif
    through = (inColor.a > .25 ? .5 : .8) * clamp(t + .15, 0., 1.);
    // The farthest look like the ground they stand on, or all would see where they end.
    float lost = smoothstep(.5, .9, far / _Place.x);
    color = mix(color, soil, lost);
    normal = mix(normal, vec3(0, 1, 0), lost);
    through *= 1. - lost;
    gl_Position = toClip * vec4(p, 1);
#if TIER == 0
    lightCorner(color, normal, p, through, 0.);
#endif
}
#else
in vec3 position, normal, color;
in float through;
out vec4 result;

void main() {
#if TIER == 0
    result = vec4(lightPoint(position), 0);
#else
    result = shade(color, normalize(normal), position, through, 0., 0.);
#endif
}
#endif
