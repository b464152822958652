using System.Diagnostics;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>The one thing in a program that measures real time: it holds frames back to their rate and tells how long each was.</summary>
sealed class FrameClock
{
    const double NanosecondsPerSecond = 1e9;

    readonly Stopwatch running = new();
    double last;

    /// <summary>Waits until the next frame is due, and gives the seconds since the one before.</summary>
    public double Next(double shortest)
    {
        double early = last + shortest - running.Elapsed.TotalSeconds;
        if (running.IsRunning && early > 0)
            SDL_DelayPrecise((ulong)(early * NanosecondsPerSecond));
        running.Start();
        double now = running.Elapsed.TotalSeconds, length = now - last;
        last = now;
        return length;
    }
}
