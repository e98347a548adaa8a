using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression;

/// <param name="DataRequestTimestamp">Game time at which it arrived.</param>
public sealed record PlayerInfoData(string PlayerName, PlayerVisualParam PlayerVisuals, double DataRequestTimestamp);

/// <summary>Names and pictures of other players, remembered for a few minutes.</summary>
public interface IPlayerInfoLookupService
{
    /// <summary>A player whom the server doesn't know gets a stand-in name. Other failures go to the caller.</summary>
    Task<PlayerInfoData> GetPlayerInfoAsync(long playerId);
}

sealed class PlayerInfoLookupService : GameService, IPlayerInfoLookupService
{
    const int CacheTimeInSeconds = 300;

    readonly Dictionary<long, Task<PlayerInfoData>> lookups = [];

    public Task<PlayerInfoData> GetPlayerInfoAsync(long playerId) =>
        lookups.TryGetValue(playerId, out var known) && IsUsable(known)
            ? known
            : lookups[playerId] = RequestAsync(playerId);

    bool IsUsable(Task<PlayerInfoData> lookup) => !lookup.IsCompleted
        || (lookup.IsCompletedSuccessfully
            && Loop.Now - lookup.GetAwaiter().GetResult().DataRequestTimestamp < CacheTimeInSeconds);

    async Task<PlayerInfoData> RequestAsync(long playerId)
    {
        try
        {
            var answer = await Get<INetworkService>()
                .SendNetworkMessageAsync(new PlayerProfileRequest { PlayerId = playerId });
            return new(answer.PlayerName, answer.Visual ?? new(), Loop.Now);
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.InvalidPlayerId)
        {
            var name = Get<ILocalizationService>().Text("names.unknownPlayer");
            return new(name, new(), Loop.Now);
        }
    }
}
