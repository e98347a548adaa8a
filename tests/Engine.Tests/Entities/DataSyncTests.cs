using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using static Kestrel.Tidewood.Engine.Tests.Entities.EntityGame;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class DataSyncTests : IDisposable
{
    const DataSyncOptions HealthBit = (DataSyncOptions)(1 << 20);

    static readonly Quaternion QuarterTurn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);

    readonly EntityGame game = new();

    public DataSyncTests()
    {
        game.Systems.Add<DestructionDataSyncSystem>();
        game.Systems.Add<DataSyncCleanUpSystem>();
        game.Systems.Add<PositionDataSyncSystem>();
        game.Systems.Add<RotationDataSyncSystem>();
        game.Systems.Add<ScaleDataSyncSystem>();
        game.Systems.Add<DisabledByTypeDataSyncSystem>();
        game.Systems.Add(new ValueDataSyncSystem<Health>(HealthBit));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Receivers_take_the_place_of_their_source_combined_with_their_own()
    {
        var source = Thing(new(10, 0, 0)).Set(new WorldScale(new(2)))
            .Set(new WorldRotation(QuarterTurn, ShouldMirrorXAxis: true));
        var plain = Follower(source, DataSyncOptions.PositionRotationScale);
        var shifted = Follower(source, DataSyncOptions.Everything)
            .Set(new LocalPosition(Vector3.UnitX))
            .Set(new LocalRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2)))
            .Set(new LocalScale(new(.5f, 1, 3)));
        game.Frames();

        Assert.Equal(source.Get<WorldPosition>(), plain.Get<WorldPosition>());
        Assert.Equal(new(QuarterTurn, false), plain.Get<WorldRotation>());
        Near(new(10, 0, -1), shifted.Get<WorldPosition>().Value);
        Near(new(.5f, .5f, -.5f), shifted.Get<WorldRotation>().Value.AsVector4().AsVector3());
        Assert.True(shifted.Get<WorldRotation>().ShouldMirrorXAxis);
        Assert.Equal(new(1, 2, 6), shifted.Get<WorldScale>().Value);

        shifted.Set(new LocalPosition(Vector3.UnitY));
        game.Frames();
        Near(new(10, 1, 0), shifted.Get<WorldPosition>().Value);

        source.Set(new WorldRotation());
        shifted.Set(new LocalPosition(Vector3.UnitX));
        game.Frames();
        Near(new(11, 0, 0), shifted.Get<WorldPosition>().Value);
    }

    [Fact]
    public void Values_travel_one_link_a_frame()
    {
        var first = Thing().Set(new Health(1));
        var second = Follower(first, HealthBit).Set(new Health(0));
        var third = Follower(second, HealthBit).Set(new Health(0));
        game.Frames(3);

        first.Set(new Health(5));
        game.Frames();
        Assert.Equal((5, 1), (second.Get<Health>().Value, third.Get<Health>().Value));
        game.Frames();
        Assert.Equal(5, third.Get<Health>().Value);
    }

    [Fact]
    public void Hiding_a_source_touches_only_that_reason_of_its_receivers()
    {
        const DisabledType Own = (DisabledType)(1 << 9), Late = (DisabledType)(1 << 10);
        var source = Thing().Set<DisabledByType>();
        var receiver = Follower(source, DataSyncOptions.DisableState).Set(new DisabledByType(Own));
        var free = Follower(source, DataSyncOptions.Position).Set<DisabledByType>();

        source.Hide(DisabledType.Scale);
        game.Systems.Update(SystemGroup.Sync, 0);
        receiver.Hide(Late);
        game.Frames();
        Assert.Equal(Own | Late | DisabledType.DataSyncSourceDisabled, receiver.Get<DisabledByType>().Value);
        Assert.Equal(DisabledType.None, free.Get<DisabledByType>().Value);

        source.Show(DisabledType.Scale);
        game.Frames();
        Assert.Equal(Own | Late, receiver.Get<DisabledByType>().Value);
    }

    [Fact]
    public void A_source_takes_along_whom_it_should_and_frees_the_others()
    {
        var source = Thing().Set(new DisabledByType(DisabledType.Scale));
        var doomed = Follower(source, DataSyncOptions.DisableAndDestruction).Set<DisabledByType>();
        var doomedToo = Follower(doomed, DataSyncOptions.Destruction);
        var free = Follower(source, DataSyncOptions.DisableState | DataSyncOptions.Position).Set<DisabledByType>();
        game.Frames();
        Assert.Equal(DisabledType.DataSyncSourceDisabled, free.Get<DisabledByType>().Value);

        source.Destroy();
        game.Frames();

        Assert.Equal([free], game.World.With<Alive>());
        Assert.Equal(DisabledType.None, free.Get<DisabledByType>().Value);
        Assert.Empty(game.World.With<DataSyncReceivers>().Or<DataSyncSource>());
        Assert.False(doomedToo.Exists);
    }

    [Fact]
    public void A_receiver_that_ends_or_changes_its_source_leaves_no_link()
    {
        var (one, other) = (Thing(), Thing(Vector3.One));
        var ending = Follower(one, DataSyncOptions.Position);
        var changing = Follower(one, DataSyncOptions.Position);

        ending.Destroy();
        other.AddDataSync(changing, DataSyncOptions.Position);
        game.Frames();

        Assert.Empty(one.Get<DataSyncReceivers>());
        Assert.Equal(Vector3.One, changing.Get<WorldPosition>().Value);
        Assert.Equal([changing], game.World.With<DataSyncSource>());
    }

    [Fact]
    public void A_receiver_without_the_component_is_reported_and_the_next_one_served()
    {
        var logged = new List<LogLine>();
        using var log = Log.To(logged.Add);
        var source = Thing().Set(new Health(3));
        Follower(source, HealthBit);
        var next = Follower(source, HealthBit).Set(new Health(0));
        game.Frames();

        Assert.Contains("no Health", Assert.Single(logged).Text);
        Assert.Equal(3, next.Get<Health>().Value);
    }

    Entity Thing(Vector3 position = default) =>
        game.World.Create().Set(new WorldPosition(position)).Set<WorldRotation>().Set<WorldScale>();

    Entity Follower(Entity source, DataSyncOptions options)
    {
        var receiver = Thing();
        source.AddDataSync(receiver, options);
        return receiver;
    }
}
