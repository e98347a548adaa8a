namespace Kestrel.Tidewood.Server;

/// <summary>Where a client looks that knows only the host. Each port answers everything.</summary>
public static class UsualPorts
{
    public const int Game = 8080, Accounts = 8081, Notifications = 8082, Highscores = 8083;
}
