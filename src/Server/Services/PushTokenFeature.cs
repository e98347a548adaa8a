using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Services;

/// <summary>Keeps the address for push messages that a client names. This server sends none.</summary>
sealed class PushTokenFeature : Feature
{
    const int MaxLength = 1024;

    [Command(CommandCode.CloudServices)]
    CloudServicesResponse SetToken(Player player, CloudServicesRequest request)
    {
        if (request.Token.Length is 0 or > MaxLength) throw new Refused(StatusCode.InvalidData);
        player.Get<PushToken>().Token = request.Token;
        return new();
    }
}

sealed class PushToken : IPlayerState
{
    public static string Domain => "pushToken";

    public string Token { get; set; } = "";
}
