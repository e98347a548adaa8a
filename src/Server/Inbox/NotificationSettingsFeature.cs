using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Inbox;

/// <summary>Keeps which kinds of notifications a player wants.</summary>
sealed class NotificationSettingsFeature : Feature
{
    [Command(CommandCode.CloudServicesConfig)]
    CloudServicesConfigResponse Save(Player player, CloudServicesConfigRequest request)
    {
        player.Get<NotificationSettingsState>().Categories = request.Config;
        return new();
    }
}

sealed class NotificationSettingsState : IPlayerState
{
    public static string Domain => "notificationSettings";

    /// <summary>Category c is on if bit c − 1 is set.</summary>
    public long Categories { get; set; } = long.MaxValue;
}
