namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>What client and server both know of the chat.</summary>
public static class ChatRules
{
    public const int MaxMessageLength = 300;

    public static string GuildRoomId(long guild, bool isForOfficers) =>
        FormattableString.Invariant($"{(isForOfficers ? "officers" : "guild")}:{guild}");

    /// <summary>The same whoever begins to talk.</summary>
    public static string PrivateRoomId(long one, long other) =>
        FormattableString.Invariant($"{Math.Min(one, other)}:{Math.Max(one, other)}");
}
