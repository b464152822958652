//: shader "Project/Ground"
// Square pieces of ground, each made of one grid; where a finer piece meets a coarser one its corners glide together.
#include "frame"
#include "ground"
#include "cheaplight"

#ifdef VERTEX
layout(location = 8) in vec4 piece;   // corner x and z, size, side of the grid
layout(location = 9) in vec4 gliding; // distances between which corners glide, a step of the grid
out vec3 position;
#if TIER == 0
out vec4 air; // w: how much of the ground is seen through it
#endif

float heightAt(vec2 p) {
    vec2 uv = ((p - ground.xy) / groundSize.z + .5) / (1. / groundSize.y + 1.);
    return textureLod(_HeightMap, uv, 0.).r * groundSize.x + ground.w;
}

void main() {
    int side = int(piece.w) + 1;
    vec2 grid = vec2(gl_VertexID % side, gl_VertexID / side);
    vec2 p = piece.xy + grid / piece.w * piece.z;
    float far = distance(vec3(p.x, heightAt(p), p.y), eye.xyz);
    float glide = clamp((far - gliding.x) / (gliding.y - gliding.x), 0., 1.);
    p -= fract(grid * .5) * 2. * gliding.z * glide;
    position = vec3(p.x, heightAt(p), p.y);
    gl_Position = toClip * vec4(position, 1);
#if TIER == 0
    // The ground's colour is only known for points, so corners hand on the light itself.
    vec3 n = groundNormal(p), toEye = normalize(eye.xyz - position);
    Daylight day = daylight(vec3(.25), n, toEye, .1);
    shady = day.shady * 4.;
    sunny = mix(shady, day.sunny * 4., overHills(position));
    onStill = liftedOnMap(1, position, n);
    onMoving = liftedOnMap(0, position, n);
    air = vec4(airColor(-toEye), clearness(position));
#endif
}
#else
in vec3 position;
out vec4 result;

#if TIER == 0
in vec4 air;
uniform sampler2D _GroundMap;

void main() {
    vec4 root = texture(_GroundMap, (position.xz - ground.xy) * ground.z);
    if (root.a < .5) discard;
    vec3 grit = texture(_Noise, position.xz * .19, -1.).rgb, color = root.rgb * root.rgb * (.78 + .28 * grit.g + .16 * grit.b);
    // Paving stones, as long as they are larger than a point.
    vec2 q = position.xz * vec2(2.1, 2.7);
    q.x += floor(q.y) * .5;
    vec2 joint = abs(fract(q) - .5);
    color *= 1. - .3 * step(.455, max(joint.x, joint.y)) * clamp(gl_FragCoord.w * 40. - .6, 0., 1.) * clamp(root.a * 8. - 7., 0., 1.);
    vec3 c = mix(inShade(color) * shady, inSun(color) * sunny, splitShadow(onStill, onMoving)) + color * twoLamps(position) * .6;
    result = vec4(grade(mix(air.rgb, c, air.w)), 0);
}
#else
#include "soil"

void main() {
    vec3 facet = cross(dFdx(position), dFdy(position));
    if (texture(_NormalMap, (position.xz - ground.xy) * ground.z).a < .5) discard;
    result = soil(position, facet);
}
#endif
#endif
