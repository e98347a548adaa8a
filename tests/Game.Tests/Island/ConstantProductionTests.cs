using System.Text;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ConstantProductionTests
{
    [Fact]
    public void A_locked_house_names_its_level_when_tapped_and_starts_once_that_is_reached()
    {
        using var island = new TestIsland(design: WithRentFromLevel(2)).Enter();
        island.Give(("coins", 500));
        var house = island.Build("house-1", 28, 49);
        island.Player.RunFor(2);

        island.Tap(house);

        Assert.EndsWith("level 2", island.Player.Wait<FloatingText>().Text.Text);
        Assert.Null(island.Get<IBuildingSelection>().Selected.Current);

        island.GrowTo(2);
        island.Await(house, BuildingState.Production);
        island.Player.Until(() => !house.Has<IgnoreSelectionByTapTag>());
    }

    [Fact]
    public void Unveiling_a_house_is_heard_although_its_rent_starts_at_once()
    {
        using var island = new TestIsland().Enter();
        island.Give(("coins", 500));

        island.Await(island.Build("house-1", 28, 49), BuildingState.Production);
        island.Player.RunFor(.1);

        var playing = new StringBuilder();
        island.Get<IAudioService>().FillWithDetailedInfo(playing);
        Assert.Contains($"Playing: {island.Get<IAudioAssetsReferenceService>().RevealConstructionRef}", $"{playing}");
    }

    static DesignData WithRentFromLevel(int level)
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        var copy = Directory.CreateTempSubdirectory("tidewood");
        try
        {
            foreach (var file in Directory.EnumerateFiles(shipped, "*", SearchOption.AllDirectories))
            {
                var target = new FileInfo(Path.Combine(copy.FullName, Path.GetRelativePath(shipped, file)));
                target.Directory!.Create();
                File.WriteAllText(target.FullName, File.ReadAllText(file).Replace(
                    "\"name\": \"rent\",", $$""" "name": "rent", "requirements": { "minPlayerLevel": {{level}} },"""));
            }
            return DesignData.Load(copy.FullName);
        }
        finally
        {
            copy.Delete(recursive: true);
        }
    }
}
