// Smooths stairs by looking along the edge they belong to. Green stands for brightness, since one look gives it for four points.
vec3 smoothed(vec2 p) {
    vec3 c = texture(_Source, uv).rgb;
    vec4 g = textureGather(_Source, uv, 1);
    float low = min(min(g.x, g.y), min(g.z, g.w)), high = max(max(g.x, g.y), max(g.z, g.w));
    if (high - low < max(.05, high * .14)) return c;
    vec2 way = vec2(g.x + g.y - g.w - g.z, g.w + g.x - g.z - g.y);
    way = clamp(way / (min(abs(way.x), abs(way.y)) + (g.x + g.y + g.z + g.w) * .03 + .008), -3., 3.) * p;
    return (texture(_Source, uv - way * .4).rgb + texture(_Source, uv + way * .4).rgb + c) / 3.;
}
