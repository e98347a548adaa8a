using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

public enum CatchChoice
{
    /// <summary>The dialog was closed by force. The fish stays on the hook.</summary>
    Undecided,
    Keep,
    Release,
}

/// <summary>Shows what was caught, and asks whether to keep it.</summary>
public sealed class FishingCatchDialog(FishingStorageParam caught) : View<CatchChoice>
{
    readonly FishShowcase showcase = new() { Shines = true };
    FishableType? fish;

    public Button Keep { get; } = new()
    {
        Icon = "bucket", Label = new Localizer("catch.keep"), Colors = Palette.Orange, MinWidth = 300,
        Components = [Shortcut.MainButton()],
    };

    public Button Release { get; } = new() { MinWidth = 300 };

    /// <summary>The player is still clicking from the fight when it opens.</summary>
    public override bool ClosesOnBackgroundTap => false;

    /// <summary>Elsewhere Escape costs nothing, so nobody expects to lose a fish by it.</summary>
    public override void OnEscape() => InBackground(AskToReleaseAsync);

    protected override void OnCreated()
    {
        fish = Get<IBalancingDataService>().Current.Fishables.Find(new(caught.FishableId));
        Keep.ActionAsync = KeepAsync;
        Release.Icon = fish?.ReleaseIconReference ?? "";
        Release.Label = new Localizer(fish?.ReleaseLocalizationKey ?? "fishables.action.release");
        Release.Action = ReleaseFish;
        var frame = new DialogFrame
        {
            Icon = "fishing-rod", Title = new Localizer("catch.title"),
            Children =
            [
                showcase,
                new FishingInventoryLimitDisplay(),
                new Row { Gather = Align.Center, Spacing = 24, Children = [Release, Keep] },
            ],
        };
        frame.CloseButton.Action = OnEscape;
        Add(frame);
        // A late press of the fight must neither let the fish go, nor keep it unseen.
        InBackground(() => this.IgnoreReelingAsync(atMost: 2 * LateReeling.LongestLook, Release, frame.CloseButton));
        InBackground(() => this.IgnoreReelingAsync(LateReeling.LongestLook, Keep));
    }

    protected override void OnEnabled()
    {
        showcase.Display.Setup(caught);
        InBackground(async () =>
        {
            await Shown;
            showcase.Celebrate();
        });
    }

    async Task AskToReleaseAsync()
    {
        var question = new ConfirmDialog("catch.letGo") { IsDestructive = true };
        if (await Get<IUiStackingService>().AskAsync(question)) ReleaseFish();
    }

    void ReleaseFish()
    {
        if (fish is { ReleaseAudioReference: not "" }) Get<IAudioService>().Play(fish.ReleaseAudioReference);
        Complete(CatchChoice.Release);
    }

    async Task KeepAsync()
    {
        if (Get<FishingInventory>().IsFishingStorageFull)
            await Get<IUiStackingService>().AskAsync(new SingleButtonDialog("hold.full") { Picture = "bucket" });
        else Complete(CatchChoice.Keep);
    }
}
