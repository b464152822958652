namespace LastCamp.Service;

/// <summary>The lines that the owner of a camp reads.</summary>
sealed class Journal(TextWriter output)
{
    /// <summary>"1 battle", "2 battles".</summary>
    public static string Count(int number, string what) => number == 1 ? $"1 {what}" : $"{number} {what}s";

    public void Write(string line)
    {
        try
        {
            lock (output)
                output.WriteLine($"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {line}");
        }
        catch (IOException)
        {
            // Where it is written to a file, a full disk must not end the camp.
        }
    }
}
