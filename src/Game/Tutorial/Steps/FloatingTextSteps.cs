using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Says something short in the middle of the window.</summary>
public static class FloatingTextSteps
{
    extension(GuidanceController guidance)
    {
        public Task ShowFloatingTextAction(string localizationKey, bool waitForCompletion = true)
        {
            var text = guidance.FloatAsync(LocalizerParams.CreateText(localizationKey));
            return waitForCompletion ? text : Task.CompletedTask;
        }

        /// <param name="unlockLocalizationKey">Of a text with a place for the level.</param>
        public Task ShowFeatureUnlocksAtLevelFloatingTextAction(
            FeatureUnlockType featureUnlockBalancingAsset, string unlockLocalizationKey) =>
            guidance.FloatAsync(LocalizerParams.CreateText(
                unlockLocalizationKey, featureUnlockBalancingAsset.Requirements?.MinPlayerLevel ?? 1));

        Task FloatAsync(LocalizerParams text)
        {
            var middle = guidance.Get<UiRoot>().WindowBounds.Center;
            var shown = guidance.Get<IFloatingTextService>().ShowTextAsync(middle, text);
            Guard.InBackground(() => shown); // A failure is logged, and the guidance goes on.
            return guidance.UntilAsync(() => shown.IsCompleted);
        }
    }
}
