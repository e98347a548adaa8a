/*
 * Brings one group of timeline players to their end pose and starts another, with a delay for the
 * longest duration as its task. Prepare poses the second group beforehand.
 */
namespace Kestrel.Tidewood.Engine.Motion.Steps;

/// <summary>Stops some timelines at their end, plays others, and lasts as long as the longest of those.</summary>
public sealed class TimelineSceneAsyncHandler : ASceneAsyncHandler
{
    const float PreparedTime = .05f;

    public IReadOnlyList<TimelinePlayer> DirectorsToStop { get; init; } = [];

    public IReadOnlyList<TimelinePlayer> DirectorsToPlay { get; init; } = [];

    public override void Prepare()
    {
        foreach (var director in Usable(DirectorsToPlay)) director.Show(PreparedTime);
    }

    public override Task ExecuteAsync()
    {
        foreach (var director in Usable(DirectorsToStop))
        {
            // Shown before the stop, because Stop doesn't go to the end by itself.
            director.Show(director.Timeline!.Duration);
            director.Stop();
        }
        var longest = 0f;
        foreach (var director in Usable(DirectorsToPlay))
        {
            longest = MathF.Max(longest, director.Timeline!.Duration);
            director.Play();
        }
        // Cut to whole milliseconds: 1.2345 becomes 1.234. With nothing to play it is 0.
        return Stage.Loop.Delay((int)(longest * 1000) / 1000.0);
    }

    /// <summary>
    /// This filter is what permits Timeline! in the loops above.
    /// </summary>
    static IEnumerable<TimelinePlayer> Usable(IEnumerable<TimelinePlayer> directors) =>
        directors.Where(director => director is { IsDestroyed: false, Timeline: not null });
}
