namespace Kestrel.Tidewood.Design.Tests;

public sealed class SampleStartTests
{
    [Fact]
    public void At_every_level_the_homes_of_each_island_hold_the_people_that_its_workshops_need()
    {
        var design = DesignData.Load(ShippedContent.Folder);
        Assert.Empty(
            from level in design.PlayerLevels
            from ground in design.StartingAt(level.Level).Start.Grounds
            let free = ground.Buildings
                .SelectMany(building => design.Buildings[building.Building].FinishStates.Effects.EffectResources)
                .Where(effect => effect.Item == design.BuildingGrounds[ground.Ground].Workers)
                .Sum(effect => effect.Amount)
            where free < 0
            select $"{level.Level}/{ground.Ground}: {free}");
    }
}
