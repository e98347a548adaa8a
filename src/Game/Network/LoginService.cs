using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

public interface ILoginService
{
    /// <summary>Who plays here; before the login, who played last. 0 if nobody ever has.</summary>
    IValue<long> PlayerId { get; }
}

/// <summary>Says who comes in, and hears which player that is.</summary>
sealed class LoginService(Device device, ISaveService settings) : GameService, ILoginService
{
    const int Desktop = 1, Standalone = 7, Web = 9;

    readonly Value<long> playerId = new();

    public IValue<long> PlayerId => playerId;

    public async Task LoginAsync(ServerConnection connection)
    {
        var answer = await connection.Ask(new LoginRequest
        {
            DeviceType = Desktop,
            PlatformType = Standalone,
            StoreType = Web,
            Country = device.CountryCode,
            Language = device.LanguageCode,
        });
        playerId.Current = answer.PlayerId;
        settings.Set(SaveKeys.LastShownLoadingId, answer.PlayerId);
        await Get<IBalancingDataService>().UseGroupAsync(answer.AbTestName);
    }

    protected override void Initialize() => playerId.Current = settings.Get(SaveKeys.LastShownLoadingId);
}
