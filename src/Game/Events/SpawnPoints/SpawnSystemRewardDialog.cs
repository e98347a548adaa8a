/*
 * Shows the rewards of one collectible in a frame with a single button. The definition service
 * constructs it, calls ShowRewards, and then opens it and waits; pressing the button completes it
 * with true. The title and text depend on the spawn system's type.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Lists what a collectible held, if that was more than one thing.</summary>
sealed class SpawnSystemRewardDialog(SpawnSystemDefinitionType type) : View<bool>
{
    /// <summary>
    /// Exists from construction on, so ShowRewards can be called before OnCreated puts it into the
    /// frame.
    /// </summary>
    readonly RewardDisplay rewards = new(size: 132);

    public void ShowRewards(IEnumerable<InventoryChange> changes) => rewards.ShowRewards(changes);

    protected override void OnCreated()
    {
        // The name goes into both keys: "found" leads to collectibles.found.title and
        // collectibles.found.text, so a new name needs both texts.
        var texts = type.RewardDialog == "" ? "found" : type.RewardDialog;
        Add(new DialogFrame
        {
            Icon = "sparkles", Title = new Localizer($"collectibles.{texts}.title"), Width = 840,
            Children =
            [
                new Localizer($"collectibles.{texts}.text"),
                new Panel { Style = Plates.Tray, Padding = 27, Children = [rewards] },
                new Button
                {
                    Label = new Localizer("celebration.collect"), Colors = Palette.Orange, MinWidth = 300,
                    AlignX = Align.Center, Components = [Shortcut.MainButton()], Action = () => Complete(true),
                },
            ],
        });
        Get<IAudioService>().Play("bonus");
    }
}
