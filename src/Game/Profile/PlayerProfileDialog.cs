using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>One player as the server reports them.</summary>
public sealed class PlayerProfileDialog : View<bool>, IProfileDialog
{
    readonly CustomizableProfilePicture picture = new(240);
    readonly Localizer name = new() { Style = TextStyles.Heading };

    public PlayerProfileDialog() => Add(new DialogFrame { Width = 600, Children = [picture, name] });

    public async Task ShowProfileAsync(long id)
    {
        var profile = await Get<INetworkService>().SendNetworkMessageAsync(new PlayerProfileRequest { PlayerId = id });
        picture.Setup(profile.Visual);
        name.Shows = PlayerNames.ToText(profile.PlayerName);
        await Ended;
    }
}
