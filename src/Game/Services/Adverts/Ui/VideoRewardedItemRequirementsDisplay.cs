/*
 * Shows a requirement and, below it, a button for a rewarded video. Both Setup overloads fill the
 * requirement in the same way and differ in the button: the short one hides it, the long one shows
 * it in one of three states. The callback and the watched flag go straight to the button.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Adverts.Ui;

/// <summary>An item that is asked for, and below it a video that adds to what is there.</summary>
public sealed class VideoRewardedItemRequirementsDisplay : Column
{
    readonly ItemRequirementDisplay requirement = new() { AlignX = Align.Center };
    readonly VideoAdvertisementButton button;

    public VideoRewardedItemRequirementsDisplay(Id<AdvertisementPlacement> placement)
    {
        button = new(placement) { Active = false, MinWidth = 180, AlignX = Align.Center };
        Spacing = 9;
        Children = [requirement, button];
    }

    /// <summary>Without a video.</summary>
    public void Setup(ItemTransaction required, long currentAmount, ItemRequirementDisplay.Options options = default)
    {
        button.Active = false;
        requirement.Setup(required, currentAmount, options);
    }

    public void Setup(
        ItemTransaction required, long currentAmount, long advertisementReward, bool adAlreadyWatched,
        ItemRequirementDisplay.Options options = default)
    {
        requirement.Setup(required, currentAmount, options);
        button.Active = true;
        // An earlier Setup may have ended in the last branch, which forces the button off; this
        // lifts it, so that one display can be set up repeatedly.
        button.SetForcedDisable(false);
        button.SetAllAdsWatched(adAlreadyWatched);
        // A watched video wins over the amount. Otherwise the amount decides: with 50 required, 49
        // offers the bonus, while 50 or more shows that no video is needed.
        if (adAlreadyWatched)
        {
            button.EnableCompletedButton(LocalizerParams.CreateText("adverts.watched"));
            button.SetButtonLoca(LocalizerParams.CreateText("adverts.done"));
        }
        else if (currentAmount < required.Amount)
        {
            button.SetButtonLoca(LocalizerParams.CreateText("adverts.bonus", advertisementReward));
        }
        else
        {
            button.EnableDisabledButton(LocalizerParams.CreateText("adverts.notNeeded"), forceDisable: true);
            button.SetButtonLoca(LocalizerParams.CreateText("adverts.hyphen"));
        }
    }

    public void SetAdWatchedAsynchronousCallback(Func<bool, Task>? callback) =>
        button.SetAsynchronousAdWatchedCallback(callback);

    public void SetAdWatchCompleted(bool allAdsWatched) => button.SetAllAdsWatched(allAdsWatched);
}
