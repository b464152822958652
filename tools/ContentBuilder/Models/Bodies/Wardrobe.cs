namespace LastCamp.ContentBuilder;

/// <summary>The colours of one outfit. Opponents wear red jackets and dark helmets, whoever they are.</summary>
sealed record Wardrobe(int Jacket, int Trim, int Trousers, int Boots, int Pack, int Leather, int Helmet, int Accent, int Gloves, int Skin, int Scarf, int Hair, int Vest, int Soles)
{
    internal static Wardrobe Read(Recipe r) => new(
        Jacket: r.Color("jacket", 0x5B7F80), Trim: r.Color("trim", 0x476668), Trousers: r.Color("trousers", 0x8C7B63), Boots: r.Color("boots", 0x6B4D38),
        Pack: r.Color("pack", 0xC4924E), Leather: r.Color("leather", 0x8F6339), Helmet: r.Color("helmet", 0xE9DFCB), Accent: r.Color("accent", 0xE27142),
        Gloves: r.Color("gloves", 0x5A4B40), Skin: r.Color("skin", 0xDBA37E), Scarf: r.Color("scarf", 0x50657A), Hair: r.Color("hair", 0x5E4532),
        Vest: r.Color("vest", 0x44565A), Soles: r.Color("soles", 0x40362F));

    internal Wardrobe AsEnemy() => this with
    {
        Jacket = 0xB5432E,
        Trim = 0x8C3527,
        Helmet = 0x39424A,
        Accent = 0x2F373F,
        Scarf = 0x54332F,
        Pack = 0x7E3A2C,
        Leather = 0x5C4330,
        Vest = 0x963626,
        Boots = 0x4F4038,
    };
}
