//: shader "Project/ProjectionShadow"
//: queue 2450
//: blend mix
//: cull off
//: stencil once 123
//: value _ShadowHeight 0
//: value _ShadowColor 0 0 0 .35
//: value _ShadowDir 0 -1 0 0
// The shape of a thing pressed flat onto a floor along the light. Where it lies already, the stencil keeps it from getting darker.
#include "frame"
#include "model"

#ifdef VERTEX
uniform float _ShadowHeight;
uniform vec4 _ShadowDir;
out vec3 position;
void main() {
    vec3 p = toWorld(vec4(inPosition, 1)), d = _ShadowDir.xyz;
    // A light near the horizon would throw it out of the world.
    position = vec3(p.xz + d.xz * max(p.y - _ShadowHeight, 0.) / max(-d.y, .08), _ShadowHeight + .004).xzy;
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec3 position;
out vec4 result;
uniform vec4 _ShadowColor;
void main() { result = develop(_ShadowColor); }
#endif
