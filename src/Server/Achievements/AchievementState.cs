using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Achievements;

sealed class AchievementState : IPlayerState
{
    public static string Domain => "achievements";

    public Dictionary<Id<AchievementType>, AchievementProgress> Achievements { get; init; } = [];

    /// <summary>The last day on which the player was connected, counted from 1970.</summary>
    public int LastDay { get; set; }

    public AchievementProgress Of(AchievementType type)
    {
        if (!Achievements.TryGetValue(type.Id, out var progress))
            Achievements[type.Id] = progress = new();
        return progress;
    }
}

sealed class AchievementProgress
{
    /// <summary>The most that was ever reached, so that a completed level stays completed.</summary>
    public long Best { get; set; }

    public int ClaimedLevels { get; set; }

    /// <summary>For what must happen in a row: the length of the present run.</summary>
    public int Streak { get; set; }

    /// <summary>For what must happen within a time: when it did, within that time.</summary>
    public List<int> Times { get; init; } = [];
}
