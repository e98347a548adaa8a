using System.Numerics;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Buildings can only be moved once the edit-mode feature is unlocked.</summary>
sealed class EditModeLock : GameService
{
    FeatureUnlockType Feature => Get<IFeatureUnlockService>().EditModeFeatureUnlockAsset;

    public bool IsUnlocked => Get<IFeatureUnlockService>().IsFeatureUnlocked(Feature.Id);

    /// <summary>Names the level that unlocks it.</summary>
    public LocalizerParams LockedText => LocalizerParams.CreateText(
        Get<IFeatureUnlockService>().MoveBuildingLockedLocaKey, Feature.Requirements?.MinPlayerLevel ?? 0);

    /// <summary>False while it is locked, and the player reads so at that point of the window.</summary>
    public bool Check(Vector2 windowPoint)
    {
        if (!IsUnlocked) Get<IFloatingTextService>().ShowText(windowPoint, LockedText);
        return IsUnlocked;
    }
}
