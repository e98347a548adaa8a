namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>The ids of the leagues in which guilds play.</summary>
public static class GuildLeagues
{
    public const int Guild = 1, Cruise = 33;
}
