using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FreeLureTests
{
    [Fact]
    public void A_video_gives_lures_only_when_they_have_run_out_and_the_timer_is_free()
    {
        using var island = new TestIsland(sample: 5).Enter();
        var biscuit = TestIsland.Design.FishingLures["biscuit"];
        island.Get<IFishingService>().StartFishing();
        island.Player.Click(island.Player.Wait<FishingLureSelectionButtonBehaviour>());
        var video = island.Player.Wait<VideoAdvertisementButton>();
        Assert.False(video.IsAvailable);

        RunOut();
        island.Player.Click(video);
        var collect = (Pressable)island.Player.Wait<InGameAdvertisementDialog>().FindControl("adverts.collect")!;
        island.Player.Until(() => collect.IsAvailable);
        island.Player.Click(collect);
        island.Player.Until(() => island.Get<LureInventoryChecker>().GetInventoryAmount(biscuit.Id) > 0);

        RunOut();
        Assert.False(video.Active);
        Assert.NotNull(island.Player.Wait<FreeLureOffer>().FindControl("lures.later"));

        void RunOut() =>
            island.Get<IEnergyService>().UpdateEnergyParam(new() { BalancingId = biscuit.EnergyId!.Value.Value });
    }
}
