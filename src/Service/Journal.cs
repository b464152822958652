namespace LastCamp.Service;

/// <summary>The lines that the owner of a camp reads.</summary>
sealed class Journal(TextWriter output)
{
    public void Write(string line)
    {
        lock (output)
            output.WriteLine($"{DateTime.Now:HH:mm:ss} {line}");
    }
}
