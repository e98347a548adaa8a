using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The emblem on a guild form, and the button that opens its editor.</summary>
sealed class GuildEmblemSelector : Column
{
    readonly CustomizableEmblem emblem = new(330);
    GuildVisualParam selection = new();

    public GuildEmblemSelector()
    {
        Spacing = 18;
        Children =
        [
            new CardStage(emblem) { Height = null, Grow = 1 },
            new Button
            {
                Icon = "palette", Label = new Localizer("emblemEditor.open") { MaxLines = 1 },
                ActionAsync = OpenEmblemOptionSelectionAsync,
            },
        ];
    }

    /// <summary>The player has confirmed an emblem in the editor.</summary>
    public event Action? GuildEmblemUpdated;

    public GuildVisualParam GetCurrentSelectedEmblemOptions() => selection;

    /// <summary>Takes over the emblem of the player's guild; without one the choice stays.</summary>
    public void Reload()
    {
        if (Get<IGuildService>().IsPlayerInGuild) Reset();
    }

    /// <summary>Back to the emblem of the player's guild, or to the default.</summary>
    void Reset()
    {
        var config = Get<IBalancingDataService>().Current.Constants.DefaultProfile;
        var defaults = config.GetDefault(ProfilePictureType.Guild);
        var worn = new CustomizableProfilePictureData(Get<IGuildService>().CurrentGuild?.GuildVisualParam, defaults);
        Select(worn.ToGuildVisual());
    }

    protected override void OnCreated() => Reset();

    protected override void OnEnabled() => Listen<GuildUpdatedEvent>(_ => Reset());

    async Task OpenEmblemOptionSelectionAsync()
    {
        var chosen = await Get<IUiStackingService>().AskAsync(new GuildEmblemSelectionDialog(selection));
        if (chosen is null || IsDestroyed) return;
        Select(chosen);
        GuildEmblemUpdated?.Invoke();
    }

    void Select(GuildVisualParam visual) => emblem.Setup(selection = visual);
}
