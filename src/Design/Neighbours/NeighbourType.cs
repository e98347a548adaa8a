using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Neighbours;

/// <summary>A simulated person. The name is the one that players see.</summary>
public sealed record NeighbourType : IRecord<NeighbourType>
{
    public Id<NeighbourType> Id { get; init; }
    public string Name { get; init; } = "";
    public string IslandName { get; init; } = "";
    public Id<CountryType> Country { get; init; }

    /// <summary>On the day on which a world's neighbours arrive.</summary>
    public int Level { get; init; } = 1;
    public int DaysPerLevel { get; init; } = 7;
    public NeighbourHabit Habit { get; init; }

    /// <summary>The hours of the day (UTC) during which this person plays, in order.</summary>
    public IReadOnlyList<int> PlayingHours() => Habit switch
    {
        NeighbourHabit.EarlyBird => [4, 5, 6, 7, 16, 17],
        NeighbourHabit.LunchBreak => [10, 11, 12, 13, 19],
        NeighbourHabit.Evening => [7, 17, 18, 19, 20, 21],
        NeighbourHabit.NightOwl => [0, 1, 2, 3, 22, 23],
        _ => [1, 6, 8, 9, 12, 14, 15, 18, 21],
    };

    public bool IsPlayingAt(int time) => PlayingHours().Contains(time % TimeUnits.Day / TimeUnits.Hour);
}

public enum NeighbourHabit { AllDay, EarlyBird, LunchBreak, Evening, NightOwl }
