using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The way from one level to the next. Experience is a running total: it is never spent.</summary>
/// <param name="Gained">Since the last level.</param>
/// <param name="Needed">From the last level to the next; 0 = there is none.</param>
public readonly record struct LevelProgress(int Level, long Gained, long Needed)
{
    /// <summary>How much is missing to the next level; null if there is none.</summary>
    public LocalizerParams? MissingText => Needed == 0 ? null
        : LocalizerParams.CreateText("level.missingExperience", Math.Max(0, Needed - Gained), Level + 1);

    /// <summary>From 0 to 1.</summary>
    public float Share => Needed == 0 ? 1 : Math.Clamp((float)Gained / Needed, 0, 1);

    public static LevelProgress Of(DesignData design, int level, long experience)
    {
        var (start, end) = (ExperienceFor(design, level) ?? 0, ExperienceFor(design, level + 1));
        return new(level, Math.Max(0, experience - start), Math.Max(0, (end ?? start) - start));
    }

    /// <summary>Null for a level that doesn't exist.</summary>
    public static long? ExperienceFor(DesignData design, int level) =>
        design.PlayerLevels.Find(new Id<PlayerLevelType>(level))?.Requirements?.CurrentResourceState
            .FirstOrDefault(held => held.Item == design.Constants.Experience).Amount;
}
