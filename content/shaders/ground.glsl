// What the ground looks like at a place; the grass on it takes its colour from here, too.
// The control picture tells by red whether grass grows or what in its place (255, 20 less for each kind), by green how far inside a track one is (half is its edge),
// by blue rock (with green: paving), by opacity sand.
uniform sampler2D _Noise, _Control, _HeightMap, _NormalMap;

const float noiseWide = 1. / 230., noiseClose = 1. / 13.;

vec4 paint(vec2 p) { return texture(_Control, (p - ground.xy) * ground.z); }

vec3 groundAt(vec2 uv) { return vec3(ground.xy + uv / ground.z, textureLod(_HeightMap, uv, 0.).r * groundSize.x + ground.w).xzy; }

vec3 groundNormal(vec2 p) {
    vec2 lean = texture(_NormalMap, (p - ground.xy) * ground.z).xy * 2. - 1.;
    return vec3(lean.x, sqrt(max(1. - dot(lean, lean), .01)), lean.y);
}

// What grows there besides grass: wheat, vegetables, ploughed earth, lavender, a wood's floor. Its edges are a little uneven.
int cropAt(vec2 p, float unrest) {
    vec2 size = vec2(textureSize(_Control, 0));
    float red = texelFetch(_Control, ivec2(clamp((p + (unrest - .5) * 2.4 - ground.xy) * ground.z, 0., .9999) * size), 0).r * 255.;
    return red < 128. ? 0 : int((255. - red) / 20. + .5);
}

#if TIER == 3
// Both sides of a street: broad slabs for those on foot, a kerb that catches the light, a dark gutter, and leaves that the wind has left.
vec3 pavement(vec3 street, vec2 p, float inside, float unrest) {
    float walk = smoothstep(1.38, 1.33, inside), kerb = smoothstep(.17, .13, abs(inside - 1.47)), gutter = smoothstep(.10, .02, abs(inside - 1.70));
    vec2 slab = p * .95 + vec2(.37, .11), middle = abs(fract(slab) - .5);
    vec3 broad = mix(hex(0xB3A28A), hex(0xCDBCA2), hash(floor(slab))) * (.94 + .12 * unrest) * mix(.62, 1., smoothstep(.5, .475, max(middle.x, middle.y)));
    vec3 r = mix(street * (1. - .35 * gutter), mix(broad, hex(0xD6C8B0), kerb), max(walk, kerb));
    vec2 cell = floor(p * 2.3);
    float chance = hash(cell + 7.), turn = chance * 40.;
    vec2 way = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * (p * 2.3 - cell - .3 - .4 * fract(chance * vec2(37., 53.)));
    float leaf = step(chance, .11) * smoothstep(.11, .09, abs(way.x) * 2.2 + abs(way.y));
    return mix(r, mix(hex(0xC2573A), hex(0xF0B040), fract(chance * 71.)), leaf);
}
#endif

vec3 groundColor(vec3 p, vec3 n, bool tracks, out float gloss, out float grassy) {
    vec4 wide = texture(_Noise, p.xz * noiseWide), close = texture(_Noise, p.xz * noiseClose + .37), paint = paint(p.xz);
    float a = wide.r, b = wide.g, c = close.r, d = close.g, slope = 1. - n.y;
    vec3 grass = mix(hex(0x64844A), hex(0x96994E), smoothstep(.35, .65, a));
    grass = mix(grass, hex(0xBFA557), smoothstep(.54, .74, b) * .6);
    grass = mix(grass, hex(0x456B38), smoothstep(.5, .25, b) * .55);
    grass *= .86 + .2 * c + .1 * d;
    int crop = cropAt(p.xz, c);
    float tended = 1.;
    if (crop > 0) {
        float row = smoothstep(-.5, .5, sin((crop == 1 ? p.x * 1.2 : p.z * 4.) + c * 1.5));
        vec3 bare = mix(hex(0x8A6242), hex(0xA97E52), d);
        grass = crop == 1 ? mix(hex(0xD3A548), hex(0xEBC870), row * .5 + c * .5)
            : crop == 2 ? mix(bare, mix(hex(0x4A6F35), hex(0x7C8E48), c), row)
            : crop == 3 ? bare * (.8 + .3 * row)
            : crop == 4 ? mix(hex(0x6F8250), mix(hex(0x7E68AE), hex(0xA78CCB), c), row)
            : mix(grass, mix(hex(0x3F5A2C), hex(0x6B5C36), c * .7), .72);
        tended = crop == 1 ? 1. : crop == 2 ? .9 * row : crop == 3 ? 0. : crop == 4 ? .55 : .4;
    }
    vec3 earth = mix(hex(0xA67C50), hex(0xC79C69), c) * (.9 + .15 * d);
    gloss = 0.;
    grassy = 1.;

    float bare = smoothstep(.10, .19, slope + (c - .5) * .08);
    vec3 r = mix(grass, earth * .92, bare * .55);
    float stony = max(smoothstep(.20, .27, slope + (b - .5) * .12 + (c - .5) * .05), smoothstep(.35, .6, paint.b * step(paint.g, .4) + (c - .5) * .3));
    vec3 rock = mix(hex(0x8F8276), hex(0xB39C84), smoothstep(.3, .7, texture(_Noise, vec2(p.x + p.z, p.y * 3.) * .028).r)) * (.85 + .25 * c);
    r = mix(r, rock, stony);
    float sea = groundSize.w;
    float sandy = max(smoothstep(2.7, 1.7, p.y - sea + (b - .5) * 1.6), smoothstep(.35, .6, paint.a + (c - .5) * .3)) * (1. - stony);
    r = mix(r, mix(hex(0xE9CF9A), hex(0xF3DFB4), c) * (.93 + .1 * d), sandy);
    float wet = smoothstep(.55, .1, p.y - sea);
    r *= mix(vec3(1), vec3(.55, .52, .5), wet);
    gloss = wet * .5;
    grassy = (1. - bare) * (1. - stony) * (1. - sandy) * tended;

    // Inside a track there are two ruts, and grass between them.
    float inside = (paint.g - .5) * 6.2, edge = -inside + (c - .5) * 1.1 + (d - .5) * .35;
    float track = smoothstep(.25, -.15, edge);
    if (tracks && edge < 1.2) {
        float paved = smoothstep(.35, .65, paint.b) * step(.3, paint.g);
        vec3 dirt = mix(hex(0xAE8457), hex(0xCFA878), c) * (.84 + .16 * d + .14 * close.b);
        float middle = 3.1 - inside;
        dirt *= 1. - .20 * smoothstep(.55, .1, abs(middle - 1.15));
        float strip = smoothstep(.62, .34, middle + (c - .5) * .5 + (b - .5) * .5) * (1. - paved);
        dirt = mix(dirt, grass * .95, strip);
#if TIER > 0
        if (paved > 0.) {
            vec2 q = p.xz * vec2(2.1, 2.7);
            float row = floor(q.y);
            q.x += mod(row, 2.) * .5 + hash(vec2(row, 3.)) * .3;
            vec2 f = abs(fract(q) - .5);
            float own = hash(vec2(floor(q.x), row)), stone = smoothstep(.5, .40, max(f.x, f.y));
            vec3 slab = mix(hex(0xA8957F), hex(0xCDB79A), own) * (.92 + .16 * d);
            slab = mix(slab, hex(0xB98B6C), step(.86, own) * .6);
            dirt = mix(dirt, mix(hex(0x7E6D58), slab, stone), paved);
            gloss = max(gloss, stone * .18 * track * paved);
#if TIER == 3
            dirt = mix(dirt, pavement(dirt, p.xz, inside, d), paved);
#endif
        }
#else
        dirt = mix(dirt, hex(0xBAA68C) * (.8 + .3 * d), paved);
#endif
        r = mix(r, dirt, track);
        grassy *= max(1. - smoothstep(1.2, .2, edge), strip * .55);
        r *= 1. - .18 * smoothstep(.7, .1, abs(edge - .1)) * (1. - sandy) * (1. - paved);
    }
    return r;
}

float steepness(vec3 n) { return smoothstep(.82, .75, n.y); }

// Bare rock breaks along its layers into blocks. Each has a tone and a lie of its own, so that they show in the shade, too.
void split(vec3 p, vec3 unrest, float steep, inout vec3 color, inout vec3 n) {
    float along = abs(n.x) > abs(n.z) ? p.z : p.x, bend = .9 * sin(along * .061 + p.y * .11) + unrest.r * .8;
    float layer = p.y * .55 + bend, chance = hash(vec2(floor(layer), 3.)), high = fract(layer);
    float across = along * (.13 + .22 * chance) + chance * 7. + (high - .5) * (chance - .4) + unrest.g * .5;
    float own = hash(floor(vec2(across, layer))), wide = fract(across);
    float joint = max(smoothstep(.07, .01, min(high, 1. - high)), .6 * smoothstep(.03, .005, min(wide, 1. - wide)));
    vec3 stone = mix(color, own < .6 ? hex(0xB08560) : hex(0x868A8C), .5 * fract(own * 57.));
    color = mix(color, stone * (.74 + .44 * fract(own * 91.) + unrest.b * .4) * (1. - .35 * joint), steep);
    n += (vec3(fract(own * 37.), own, fract(own * 71.)) - .5) * steep;
}
