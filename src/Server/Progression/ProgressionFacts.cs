using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Progression;

sealed record LevelReached(int Level) : Fact;

sealed record FeatureUnlocked(Id<FeatureUnlockType> Feature) : Fact;

sealed record ResearchLevelReached(Id<ResearchType> Research, int Level) : Fact;

sealed record RuneActivated(Id<RuneType> Rune) : Fact;
