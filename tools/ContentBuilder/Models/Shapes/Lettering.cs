namespace LastCamp.ContentBuilder;

/// <summary>A sign painter's capitals: strokes through points of a grid 4 wide and 6 high, each point two digits.</summary>
static class Lettering
{
    const float Wide = 4, High = 6, Advance = 6, Brush = 0.55f;

    /// <summary>How wide a text is for each metre of its height.</summary>
    internal static float Width(string text) => (text.Length * Advance - (Advance - Wide)) / High;

    internal static bool CanWrite(string text) => text.All(letter => letter == ' ' || Strokes(letter).Length > 0);

    /// <summary>Paints a text round the origin in the plane z = 0, readable from the front also in a mirrored place.</summary>
    internal static void Write(Sketch s, string text, float height)
    {
        float unit = height / High, right = s.IsMirrored ? unit : -unit;
        for (int i = 0; i < text.Length; i++)
        {
            foreach (string stroke in Strokes(text[i]).Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                for (int k = 2; k < stroke.Length; k += 2)
                {
                    V3 from = Point(k - 2), to = Point(k), along = SimMath.Normalize(to - from) * (Brush * unit), across = new(along.Y, -along.X, 0);
                    s.Mark(V3.UnitZ, from - along * 0.6f - across, from - along * 0.6f + across, to + along * 0.6f + across, to + along * 0.6f - across);
                }

                V3 Point(int at) => new((i * Advance + (stroke[at] - '0') - Width(text) * High / 2) * right, (stroke[at + 1] - '0' - High / 2) * unit, 0);
            }
        }
    }

    static string Strokes(char letter) => letter switch
    {
        'A' => "002640 1232",
        'B' => "00063645443303 3342413000",
        'C' => "4536160501103041",
        'D' => "00063645413000",
        'E' => "46060040 0333",
        'F' => "460600 0333",
        'G' => "45361605011030414323",
        'H' => "0006 4046 0343",
        'I' => "2026 1030 1636",
        'J' => "464130100102",
        'K' => "0006 460240",
        'L' => "060040",
        'M' => "0006234640",
        'N' => "00064046",
        'O' or '0' => "100105163645413010",
        'P' => "00063645443303",
        'Q' => "100105163645413010 2240",
        'R' => "00063645443303 2340",
        'S' => "453616050413334241301001",
        'T' => "0646 2620",
        'U' => "060110304146",
        'V' => "062046",
        'W' => "0610233046",
        'X' => "0046 0640",
        'Y' => "062346 2320",
        'Z' => "06460040",
        '1' => "152620",
        '2' => "05163645440040",
        '3' => "05163645443323 334241301001",
        '4' => "30360242",
        '5' => "460604344341301001",
        '6' => "4536160501103041423303",
        '7' => "064610",
        '8' => "13040516364544331302011030414233",
        '9' => "0110304145361605041343",
        '<' => "250321 0343",
        '>' => "254321 0343",
        _ => "",
    };
}
