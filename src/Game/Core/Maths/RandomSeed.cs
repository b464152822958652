namespace LastCamp.Game.Core;

/// <summary>
/// Random numbers that are the same for everybody in a battle. The seed fixes a table; each stream reads it through a cursor of its own,
/// and snapshots carry the cursors.
/// </summary>
public sealed class RandomSeed
{
    const int Range = 10000;
    const int FullWeight = 10000;

    // Single precision, as every peer multiplies the angle.
    const float FullTurn = 6.2831855f;

    int[] integers = [];
    float[] numbers = [];
    readonly Dictionary<int, int> cursors = [];
    int beginSeed;
    int state;

    public static RandomSeed inst => Peer.Current.Get<RandomSeed>();

    public void Init(int iSeede, int iLength)
    {
        cursors.Clear();
        beginSeed = state = iSeede;
        integers = new int[Math.Max(0, iLength)];
        numbers = new float[integers.Length];
        for (int i = 0; i < integers.Length; i++)
        {
            int value = SeedeRandom();
            integers[i] = value;
            numbers[i] = (float)value / Range;
        }
    }

    /// <summary>Puts all named streams at one place of the table.</summary>
    public void InitAllSeedIndex(int sceneBeginSeedIndex)
    {
        for (int stream = GameEnum.RandomType.BattleScenes; stream >= GameEnum.RandomType.PoisonCircle; stream--)
            SetSeedIndex(stream, sceneBeginSeedIndex);
    }

    /// <summary>Puts a stream at a place of the table; a negative one makes it unused again, as it was for whoever sent it.</summary>
    public void SetSeedIndex(int RandomType, int index)
    {
        if (index < 0)
            cursors.Remove(RandomType);
        else
            cursors[RandomType] = Math.Min(index, integers.Length);
    }

    /// <summary>The place of a stream's next draw, or -1 when it was never used.</summary>
    public int GetSeedIndex(int RandomType) => cursors.TryGetValue(RandomType, out int at) ? at : -1;

    /// <summary>The next number of a stream, from 0 up to, but not, 1.</summary>
    public float GetRandom(int RandomType) => Advance(RandomType, out int at) ? numbers[at] : 0;

    /// <summary>The next number of a stream, from 0 to 9999.</summary>
    public int GetRandomInt(int RandomType) => Advance(RandomType, out int at) ? integers[at] : 0;

    /// <summary>-1 or 1.</summary>
    public int GetRandomBranch(int RandomType) => GetRandom(RandomType) < 0.5f ? -1 : 1;

    public int Random(int RandomType, float num) => (int)MathF.Floor(GetRandom(RandomType) * num);

    /// <summary>A whole number from <paramref name="start"/> to <paramref name="end"/>, both included.</summary>
    public int RandomIntMax(int RandomType, int start, int end)
    {
        float share = GetRandom(RandomType) * unchecked(end - start + 1);
        return (int)MathF.Floor(start + share);
    }

    public float RandomMax(int RandomType, float start, float end)
    {
        float share = (end - start) * GetRandom(RandomType);
        return start + share;
    }

    /// <summary>A point in the unit circle, more likely near its centre.</summary>
    public V2 RandomCircle(int RandomType) => RandomCircleRange(RandomType, 0);

    /// <summary>A point in the unit circle that lies at least so far from its centre.</summary>
    public V2 RandomCircleRange(int RandomType, float minRange)
    {
        float share = (1 - minRange) * GetRandom(RandomType);
        float radius = minRange + share;
        float angle = GetRandom(RandomType) * FullTurn;
        return new V2(radius * SimMath.Cos(angle), radius * SimMath.Sin(angle));
    }

    /// <summary>The numbers from 0 up to, but not, <paramref name="count"/> in a random order.</summary>
    public List<int> GetRandomList(int count, int RandomType)
    {
        var result = new List<int>(Math.Max(0, count));
        List<int> left = ListPool<int>.Get();
        for (int i = 0; i < count; i++)
            left.Add(i);
        while (left.Count > 0)
        {
            int at = (int)MathF.Floor(GetRandom(RandomType) * left.Count);
            result.Add(left[at]);
            left.RemoveAt(at);
        }
        ListPool<int>.Release(left);
        return result;
    }

    /// <summary>One entry by weight. An entry of weight 10000 is taken at once, without a draw.</summary>
    public T? getRulesWeight<T>(IReadOnlyList<T> list, int RandomType) where T : class, IWeight
    {
        int sum = 0;
        for (int i = 0; i < list.Count; i++)
        {
            if (list[i].weight == FullWeight)
                return list[i];
            sum = unchecked(sum + list[i].weight);
        }
        if (list.Count == 0)
            return null;

        int draw = DrawWeight(RandomType, sum);
        int start = 0;
        for (int i = 0; i < list.Count; i++)
        {
            if (start <= draw && draw < start + list[i].weight)
                return list[i];
            start += list[i].weight;
        }
        return list[0];
    }

    /// <summary>The place of one weight, picked in the same way; -1 for none.</summary>
    public int getRulesWeightIdx(IReadOnlyList<int>? list, int RandomType)
    {
        if (list is null || list.Count == 0)
            return -1;
        int sum = 0;
        for (int i = 0; i < list.Count; i++)
        {
            if (list[i] == FullWeight)
                return i;
            sum = unchecked(sum + list[i]);
        }

        int draw = DrawWeight(RandomType, sum);
        int start = 0;
        for (int i = 0; i < list.Count; i++)
        {
            if (start <= draw && draw < start + list[i])
                return i;
            start += list[i];
        }
        return 0;
    }

    public int getBeginSeed() => beginSeed;

    public float GetRandomByIndex(int index) => numbers[index];
    public int GetRandomIntByIndex(int index) => integers[index];

    /// <summary>Steps the generator behind the table.</summary>
    public int SeedeRandom()
    {
        state = unchecked(state * 1103515245 + 12345) & 0x7fffffff;
        return state % Range;
    }

    // The weights cover 0 up to the sum; the draw may also hit the sum itself, which nobody covers: the first entry then wins.
    int DrawWeight(int stream, int sum) => (int)MathF.Floor(GetRandom(stream) * unchecked(sum + 1));

    bool Advance(int stream, out int at)
    {
        if (integers.Length == 0)
        {
            at = 0;
            DebugLog.LogError("RandomSeed: a draw before Init, stream", stream);
            return false;
        }
        cursors.TryGetValue(stream, out at);
        if (at >= integers.Length)
            at = 0;
        cursors[stream] = at + 1;
        return true;
    }
}
