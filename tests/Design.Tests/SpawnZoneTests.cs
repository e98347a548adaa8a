/*
 * Checks when a spawn zone is active, given the finished quests: its conditions to enable must
 * hold and those to disable must not. The delegate passed to ShouldZoneBeActive answers for each
 * quest.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Tests;

public class SpawnZoneTests
{
    static readonly SpawnSystemDefinitionType Shells = new()
    {
        SpawnZoneInformation =
        [
            new()
            {
                // Both quests 1 and 2 are needed to enable the zone, but either 3 or 4 is enough
                // to disable it.
                ZoneId = 1,
                EnableConditionType = ConditionType.AllAreTrue, ConditionsToEnable = [Quest(1), Quest(2)],
                ConditionsToDisable = [Quest(3), Quest(4)],
            },
            new() { ZoneId = 2, DisableConditionType = ConditionType.AllAreTrue },
        ],
    };

    /// <summary>
    /// Zone 2 has no conditions and stays active, although "all are true" holds for an empty list.
    /// Zone 9 isn't defined and counts as active too.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 2 }, false)]
    [InlineData(1, new[] { 1, 2 }, true)]
    [InlineData(1, new[] { 1, 2, 4 }, false)]
    [InlineData(2, new int[0], true)]
    [InlineData(9, new int[0], true)]
    public void Finished_quests_switch_a_zone_on_and_off(int zone, int[] finished, bool isActive) =>
        Assert.Equal(isActive, Shells.ShouldZoneBeActive(zone, quest => finished.Contains(quest.Id)));

    static Reference Quest(int id) => new(QuestLists.Story, id);
}
