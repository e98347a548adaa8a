using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

public interface ILoginService
{
    /// <summary>Who plays here; before the login, who played last. 0 if nobody ever has.</summary>
    IValue<long> PlayerId { get; }
}

/// <summary>Sends the login command and remembers the player id.</summary>
sealed class LoginService(Device device, ISaveService settings, IEnumerable<LoginDetail> details)
    : GameService, ILoginService
{
    /// <summary>The id is stored as the loading screen shows it.</summary>
    const string IdLabel = "Id: ";

    readonly Value<long> playerId = new();

    public IValue<long> PlayerId => playerId;

    public async Task LoginAsync(NetworkSender connection)
    {
        var answer = await connection.SendNetworkMessageAsync(CreateRequest());
        playerId.Current = answer.PlayerId;
        settings.Set(SaveKeys.LastShownLoadingId, $"{IdLabel}{answer.PlayerId}");
        settings.Save();
        await Get<IBalancingDataService>().UseGroupAsync(answer.AbTestName);
    }

    protected override void Initialize()
    {
        if (long.TryParse(settings.Get(SaveKeys.LastShownLoadingId).Replace(IdLabel, ""), out var lastId))
            playerId.Current = lastId;
        Get<ILocalizationService>().Language.Select(language => language.LanguageCode).Watch(_ => TellLanguage());
    }

    LoginRequest CreateRequest()
    {
        var info = Get<IDeviceInfoService>();
        var request = new LoginRequest
        {
            DeviceType = (int)info.DeviceType,
            PlatformType = (int)info.PlatformType,
            StoreType = (int)info.StoreType,
            Country = device.CountryCode,
            Language = Get<ILocalizationService>().LanguageCodeFromLoadedLanguage,
            WantsPushesInOrder = true,
        };
        if (Get<IServerEnvironmentService>().Server.IsOwn)
            foreach (var detail in details) Guard.Run(request, detail.Fill);
        return request;
    }

    /// <summary>Neighbours write to the player in the language that the login has told.</summary>
    void TellLanguage()
    {
        var network = Get<INetworkService>();
        if (network.IsConnected.Current)
            Guard.InBackground(() => Loop.RepeatUntilAnsweredAsync<LoginService>(
                () => network.SendNetworkMessageAsync(CreateRequest())));
    }
}
