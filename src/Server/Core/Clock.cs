namespace Kestrel.Tidewood.Server.Core;

/// <summary>The time of the current turn, the same for everything that happens in it.</summary>
sealed class Clock(ServerOptions options)
{
    public long Milliseconds { get; private set; }

    /// <summary>Whole UTC seconds.</summary>
    public int Now => (int)(Milliseconds / 1000);

    /// <summary>Clients' clocks may be a second ahead.</summary>
    public bool IsOver(int endTime) => endTime <= Now + 1;

    public void Advance() => Milliseconds = options.Time.GetUtcNow().ToUnixTimeMilliseconds();
}
