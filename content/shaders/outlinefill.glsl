//: shader "Project/Effect/OutlineFill"
//: depth keep
//: value _OutlineColor 1 1 1 1
//: value _OutlineWidth 2
// A shell pushed out by some points of the screen, along normals without cracks where a mesh has them.
#include "frame"
#include "model"

#ifdef VERTEX
uniform float _OutlineWidth;

void main() {
    vec3 n = inNormal.xyz;
    if (inSmooth.x + inSmooth.y > 0.) {
        float whole = floor(inSmooth.x * 255. + .5);
        n = vec3(floor(whole / 16.) / 15., mod(whole, 16.) / 15., inSmooth.y) * 2. - 1.;
    }
    vec4 at = toClip * vec4(blown(toWorld(vec4(inPosition, 1))), 1);
    vec4 out1 = toClip * vec4(normalize(toWorld(vec4(n, 0))), 0);
    at.xy += normalize(out1.xy + 1e-6) * _OutlineWidth * screen.zw * 2. * at.w * (720. * screen.w > 1. ? 1. : 1. / (720. * screen.w));
    gl_Position = at;
}
#else
uniform vec4 _OutlineColor;
out vec4 result;
void main() { result = develop(vec4(_OutlineColor.rgb, 0)); }
#endif
