using System.Collections.Frozen;

namespace LastCamp.Service.People;

/// <summary>
/// Names are one when they look alike, in whatever alphabet and case they are written: nobody shall pass for another.
/// Many letters look like others only in one case, so each name has two looks, and one that is the same is enough.
/// </summary>
static class Likeness
{
    // Each group begins with the sign that stands for all of it. What is missing here is taken in small letters.
    const string Groups = """
        aАаΑαɑᎪᗅꓮᴀȺⱥ bВвΒβЬьßƄᏏᑲᖯᏴᗷꓐꞴʙɃƀ cСсϹϲςᴄⲥꮯᏟⲤꓚȻȼ dԀԁᏧᑯꓒᎠᗞᗪꓓᴅĐđÐ eЕеΕεҽᎬⴹꓰꬲᴇɆɇ fſքẝꞙꬵϜᖴꓝꞘꜰ gɡɢƍցᶃԌᏀᏳꓖǤǥ hНнΗҺһᎻᕼⲎꓧհᏂʜĦħ jЈјϳͿᎫᒍꓙꞲᴊɈɉ kКкΚκĸᏦᛕⲔꓗᴋꝀꝁ
        lIi1|ıİІіΙιӀӏɪǀɩͺᎥꙇƖᛁⲒⵏꓲᏞᒪⳐꓡʟƗɨŁłĿŀȽƚ mМмΜϺᎷᗰᛖⲘꓟᴍ nΝηɴⲚꓠոռ o0ОоΟοσՕ০ଠ୦ዐⲞⵔ〇ꓳ०੦૦௦౦೦ഠ൦๐໐ဝ၀ჿᴏᴑꬽØø pРрΡρᏢᑭⲢꓑᴘⱣᵽ qԚԛգզⵕꞯ rгʀᎡᏒᖇꓣᴦⲅꭇꭈꮁɌɍ sЅѕꜱƽꮪՏᏕᏚꓢ
        tТтΤτᎢⲦꓔᴛŦŧ uυμµʋսᴜꞟꭎꭒՍሀᑌꓴɄʉ vѴѵνᴠꮩᏙᐯⴸꓦ wԜԝωѡɯաᴡꮃᎳᏔꓪ xХхΧχ×ᕁᕽᚷⲬⵝꓫꞳ yУуΥγҮүʏɣყᶌỿꭚϒᎩᎽⲨꓬɎɏ zΖζᴢᏃꓜƵƶ
        áάΆ èЀѐ éέΈ ëЁё íίΊ ïЇїϊΪ óόΌ úύ ýΎ ăӐӑ äӒӓ öӦӧ çҪҫ æӔӕ əӘә ńή ГΓ пПπΠ лЛΛ фФφΦ 3ЗзӠӡƷʒȜⳌꝪꞫ 6бᏮⳒ '’‘`´ʼ -‐‑‒–—− 2ƧϨᒿꙄꝚ 4Ꮞ 5Ƽ 8Ȣ৪੪ 9৭੧୨൭ⳊꝮ
        """;

    // Of those written from right to left, which would turn this text round.
    const string Turned = " l\u05D5\u05DF\u0627\u0661\u06F1\u07CA o\u05E1\u0647\u0665\u06BE\u06C1\u06D5\u06F5\u07C0 v\u05D8\u0667\u06F7";

    const char FirstWide = '\uFF01', LastWide = '\uFF5E';

    static readonly FrozenDictionary<char, char> Shapes = (Groups + Turned).Split(default(char[]), StringSplitOptions.RemoveEmptyEntries)
        .SelectMany(static group => group.Skip(1).Select(sign => (sign, group[0]))).ToFrozenDictionary(static pair => pair.sign, static pair => pair.Item2);

    public static string InCapitals(string name) => AsWritten(name.ToUpperInvariant());

    public static string AsWritten(string name) => string.Concat(name.Select(Shape)).Replace("m", "rn").Replace("w", "vv");

    public static bool Is(string name, string other) => InCapitals(name) == InCapitals(other) || AsWritten(name) == AsWritten(other);

    static char Shape(char sign)
    {
        char plain = sign is >= FirstWide and <= LastWide ? (char)(sign - FirstWide + '!') : sign;
        char small = char.ToLowerInvariant(plain);
        return Shapes.TryGetValue(plain, out char shape) ? shape : Shapes.GetValueOrDefault(small, small);
    }
}
