/*
 * Turns each guild command into one protocol request and hands back the network service's task, so
 * a refusal reaches the caller unchanged. Commands go out through SendNetworkMessageAsync, while
 * the guild's info and the check before creation use AskAcrossReconnectsAsync. No state is kept
 * between calls; the caller supplies guild ids, and the player's id is read when a request needs
 * it.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>Sends the commands of a guild's life. It checks nothing and applies nothing.</summary>
interface IGuildManagement
{
    Task<CreateGuildResponse> CreateGuildAsync(string guildName, GuildSettings settings);

    Task<JoinGuildResponse> JoinGuildAsync(long guildId);

    /// <summary>
    /// Takes no id, and the request is sent with no field set.
    /// </summary>
    Task<GuildInfoResponse> GetGuildInfoAsync();

    Task<LeaveGuildResponse> LeaveGuildAsync(long guildId);

    Task<UpdateGuildResponse> UpdateGuildAsync(long guildId, GuildSettings settings);

    Task<GuildPublicInfoResponse> GetPublicGuildInfoAsync(long guildId);

    /// <summary>
    /// Carries no result: completion means that the server raised no objection, and a refusal
    /// arrives as an exception.
    /// </summary>
    Task CheckGuildInfoAsync(string guildName, GuildSettings settings);
}

sealed class GuildManagement : GameService, IGuildManagement
{
    INetworkService Network => Get<INetworkService>();

    /// <summary>
    /// Read afresh for each request, so a changed player id isn't missed.
    /// </summary>
    long PlayerId => Get<IPlayerService>().PlayerId.Current;

    /// <summary>
    /// Fills the same fields as CheckGuildInfoAsync. A field added to one belongs in the other too,
    /// or the check would no longer cover what is created. The InternalNotice of the settings isn't
    /// sent here, only on an update.
    /// </summary>
    public Task<CreateGuildResponse> CreateGuildAsync(string guildName, GuildSettings settings) =>
        Network.SendNetworkMessageAsync(new CreateGuildRequest
        {
            PlayerId = PlayerId, Name = guildName, Language = settings.Language, JoinPolicy = settings.JoinPolicy,
            MinJoinLevel = settings.MinJoinLevel, Description = settings.Description,
            CountryCode = settings.CountryCode,
            Icon = settings.IconId, Border = settings.BorderId, Pattern = settings.PatternId, Color = settings.ColorId,
        }, isShared: true);

    public Task<JoinGuildResponse> JoinGuildAsync(long guildId) =>
        Network.SendNetworkMessageAsync(new JoinGuildRequest { GuildId = guildId }, isShared: true);

    public Task<GuildInfoResponse> GetGuildInfoAsync() =>
        Network.AskAcrossReconnectsAsync(new GuildInfoRequest());

    public Task<LeaveGuildResponse> LeaveGuildAsync(long guildId) =>
        Network.SendNetworkMessageAsync(new LeaveGuildRequest { GuildId = guildId }, isShared: true);

    /// <summary>
    /// Copies each setting whether it changed or not, so callers should pass a complete
    /// GuildSettings rather than just the differences. The name isn't part of the request, so a
    /// guild can't be renamed this way.
    /// </summary>
    public Task<UpdateGuildResponse> UpdateGuildAsync(long guildId, GuildSettings settings) =>
        Network.SendNetworkMessageAsync(new UpdateGuildRequest
        {
            GuildId = guildId, Language = settings.Language, JoinPolicy = settings.JoinPolicy,
            MinJoinLevel = settings.MinJoinLevel, Description = settings.Description,
            InternalNotice = settings.InternalNotice, CountryCode = settings.CountryCode,
            Icon = settings.IconId, Border = settings.BorderId, Pattern = settings.PatternId, Color = settings.ColorId,
        });

    /// <summary>
    /// Works for a guild the player isn't in, as the id is the caller's choice.
    /// </summary>
    public Task<GuildPublicInfoResponse> GetPublicGuildInfoAsync(long guildId) =>
        Network.SendNetworkMessageAsync(new GuildPublicInfoRequest { GuildId = guildId }, isShared: true);

    /// <summary>
    /// The response is typed as a plain Task on purpose of the interface: callers can await it but
    /// not read it.
    /// </summary>
    public Task CheckGuildInfoAsync(string guildName, GuildSettings settings) =>
        Network.AskAcrossReconnectsAsync(new CreateGuildCheckRequest
        {
            PlayerId = PlayerId, Name = guildName, Language = settings.Language, JoinPolicy = settings.JoinPolicy,
            MinJoinLevel = settings.MinJoinLevel, Description = settings.Description,
            CountryCode = settings.CountryCode,
            Icon = settings.IconId, Border = settings.BorderId, Pattern = settings.PatternId, Color = settings.ColorId,
        });
}
