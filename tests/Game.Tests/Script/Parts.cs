namespace LastCamp.Game.Tests.Script;

[AutoRegistLua]
public enum Mood
{
    Calm = 1,
    Angry = 5,
}

/// <summary>Not for scripts, but its members come with the class below.</summary>
public class Creature
{
    public string Name = "";

    public string Greet(string whom) => $"{Name} greets {whom}";
}

[AutoRegistLua]
public class Dog : Creature
{
    public event Action<int>? Barked;

    public int Age { get; set; }
    public Mood Mood = Mood.Calm;
    public V3 At;
    public Dog? Friend;
    public List<int> Bones = [3, 4];
    public Creature? Hidden = new();

    public static int Count { get; set; }
    public static Type Secret => typeof(System.IO.File);

    public static Dog Make(string name) => new() { Name = name };

    public void Listen(Action<int> heard) => Barked += heard;
    public void Forget(Action<int> heard) => Barked -= heard;
    public void Bark(int times) => Barked?.Invoke(times);

    public string Pick(int n) => $"int {n}";
    public string Pick(double n) => $"double {n}";
    public string Pick(string s) => $"text {s}";
    public string Pick(Dog? d) => $"dog {d?.Name}";
    public string Pick(V3 v) => $"vector {v.Y}";
    public string Pick(Mood m, int more = 7) => $"mood {m} {more}";

    public bool Find(int age, out string name, out int bones)
    {
        (name, bones) = (Name, Bones.Count);
        return age == Age;
    }

    public int Sum(int[] numbers) => numbers.Sum();
    public int Apply(Func<int, int> f) => f(Age);
    public void Fail() => throw new InvalidOperationException("the dog is tired");
}

[AutoRegistLua]
public struct Collar
{
    public int Size;

    public readonly int Twice() => Size * 2;
}

[AutoRegistLua]
public sealed class Kennel : Component
{
    public int Places = 3;
}

[AutoRegistLua]
public static class DogTricks
{
    public static string Jump(this Dog dog, float height) => $"{dog.Name} jumps {height.ToString(System.Globalization.CultureInfo.InvariantCulture)}";
}
