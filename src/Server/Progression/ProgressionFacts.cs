using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Progression;

sealed record LevelReached(int Level) : Fact;

sealed record FeatureUnlocked(Id<FeatureUnlockType> Feature) : Fact;

sealed record ResearchLevelReached(Id<ResearchType> Research, int Level) : Fact;

sealed record RuneActivated(Id<RuneType> Rune) : Fact;

sealed record AchievementClaimed(Id<AchievementType> Achievement, int Level) : Fact;

/// <summary>The player is connected for the first time today.</summary>
/// <param name="IsInARow">Whether they were yesterday, too.</param>
sealed record DayBegun(bool IsInARow) : Fact;

/// <summary>The player has risen to a league of the players' tournament.</summary>
sealed record LeagueReached(int Level) : Fact;
