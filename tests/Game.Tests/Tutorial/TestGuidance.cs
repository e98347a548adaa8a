using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

/// <summary>Runs steps as the game runs those of a guidance.</summary>
static class TestGuidance
{
    public static void Finish(TestIsland island, Func<GuidanceController, Task> steps) =>
        Assert.True(island.Finish(Show(island, steps)));

    /// <summary>Answers whether all steps succeeded.</summary>
    public static Task<bool> Show(TestIsland island, Func<GuidanceController, Task> steps) => island.Start(async () =>
    {
        var isSuccess = false;
        await island.Get<IGuidanceService>().ShowGuidanceAsync(new Guidance("test", async guidance =>
        {
            await steps(guidance);
            return isSuccess = true;
        }));
        return isSuccess;
    });
}
