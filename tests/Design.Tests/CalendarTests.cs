/*
 * Checks the calendar and event goods of the shipped content, loaded once and shared by the tests,
 * which only read it. The queries pick out offenders, so a failure names the days or goods at
 * fault.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Tests;

public class CalendarTests
{
    static readonly DesignData Design = DesignData.Load(ShippedContent.Folder);

    [Fact]
    public void Two_or_more_events_run_on_every_day() => Assert.DoesNotContain(
        Enumerable.Range(1, CalendarEntry.CycleDays), day => Design.Calendar.Count(entry => entry.Covers(day)) < 2);

    /// <summary>
    /// Exactly one season may start its turn in a cycle: a second one would lengthen the list.
    /// </summary>
    [Fact]
    public void The_seasons_take_turns() => Assert.Equal(
        ["blossomSeason", "regattaSeason", "blossomSeason"],
        from cycle in Enumerable.Range(1, 3)
        from entry in Design.Calendar
        where entry.RunsInCycle(cycle) && Design.Events[entry.Event].Kind == EventKind.SeasonFestival
        select entry.Name);

    /// <summary>
    /// A good tied to an event needs a conversion rate and must be listed among that event's
    /// resources.
    /// </summary>
    [Fact]
    public void Whatever_an_event_leaves_over_turns_into_something() => Assert.Empty(
        from good in Design.Resources
        where good.RelatedEvent is { } related
            && (good.ConversionRate.Count == 0 || !Design.Events[related].EventResource.Contains(good.Id))
        select good.Name);
}
