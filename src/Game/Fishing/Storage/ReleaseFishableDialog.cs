/*
 * Shows a stored fish and releases it on request. OnCreated looks the fish up and labels the
 * button, OnEnabled fills the showcase, and ReleaseAsync sends the request with the id of the
 * slot. The view answers true only after that request has succeeded; changing the hold is not done
 * here.
 */
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>Shows a fish from the hold. Answers true once it has been released.</summary>
sealed class ReleaseFishableDialog(FishingStorageParam slot) : View<bool>
{
    readonly FishShowcase showcase = new();
    /// <summary>
    /// Null before OnCreated, and afterwards if the design doesn't know the fish. The button then
    /// has neither icon nor text, but still works, since the request needs only the slot.
    /// </summary>
    FishableType? fish;

    public Button Release { get; } = new() { Colors = Palette.Red, MinWidth = 330, AlignX = Align.Center };

    protected override void OnCreated()
    {
        fish = Get<IBalancingDataService>().Current.Fishables.Find(new(slot.FishableId));
        Release.Icon = fish?.ReleaseIconReference ?? "";
        Release.Label = fish is null ? new Localizer() : new(fish.ReleaseLocalizationKey);
        Release.ActionAsync = ReleaseAsync;
        Add(new DialogFrame { Icon = "bucket", Title = new Localizer("hold.fish"), Children = [showcase, Release] });
    }

    protected override void OnEnabled() => showcase.Display.Setup(slot);

    async Task ReleaseAsync()
    {
        // This checks the id of the slot, not of the fish. Slots of the hold count from 1, and 0
        // is the temporary one.
        if (slot.Id < 1)
        {
            Log.Error<ReleaseFishableDialog>("No valid fishable id setup in dialog");
            return;
        }
        if (fish is { ReleaseAudioReference: not "" }) Get<IAudioService>().Play(fish.ReleaseAudioReference);
        // Goes out before the request is answered, so a listener can't take it as proof that the
        // slot is empty.
        Stage.Events.SendEvent(new FishReleasedEvent());
        // After a failure the dialog stays open, and the player can try again.
        if (await Get<IPlayerRequests>().TryAsync(Get<IFishingService>().ClearFishingStorageAsync(slot.Id)))
            Complete(true);
    }
}
