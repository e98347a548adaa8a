/*
 * Checks how GameSystems starts, orders, updates and stops systems, and when recorded changes and
 * announced events take effect. Diary systems write their life cycle into the shared list, and
 * Frame runs one update, compares the list and empties it, so each call sees just its own frame.
 * Watching gathers the entities whose components changed since its last update. Other tests update
 * single groups to show the moment at which recorded changes are played back.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class SystemTests : IDisposable
{
    /// <summary>Writes down its life.</summary>
    abstract class Diary(List<string> lines) : GameSystem
    {
        protected override void OnCreated() => Note("created");

        protected override void OnStarted() => Note("started");

        protected override void Update(float delta) => Note("updated");

        protected override void OnStopped() => Note("stopped");

        protected override void OnDestroyed() => Note("destroyed");

        /// <summary>
        /// GetType gives the concrete class, so a line reads "Plain updated" and not "Diary
        /// updated".
        /// </summary>
        void Note(string what) => lines.Add($"{GetType().Name} {what}");
    }

    sealed class Sailing(List<string> lines) : Diary(lines)
    {
        /// <summary>
        /// Replaces the base method without calling it, so Sailing never notes "created". The
        /// required query keeps the system stopped while nothing matches.
        /// </summary>
        protected override void OnCreated() => Require(World.With<Boat>().With<Sail>());
    }

    [RunsIn(SystemGroup.Events)]
    sealed class Late(List<string> lines) : Diary(lines);

    [RunsIn(SystemGroup.Simulation, Place.Last)]
    sealed class Last(List<string> lines) : Diary(lines);

    sealed class Plain(List<string> lines) : Diary(lines);

    [RunsBefore<Plain>]
    sealed class Earlier(List<string> lines) : Diary(lines);

    [RunsAfter<Later>]
    sealed class Latest(List<string> lines) : Diary(lines);

    sealed class Later(List<string> lines) : Diary(lines);

    [RunsIn(SystemGroup.Simulation, Place.First)]
    sealed class First(List<string> lines) : Diary(lines);

    sealed class Failing : GameSystem
    {
        /// <summary>
        /// The test looks for this message in the log.
        /// </summary>
        protected override void Update(float delta) => throw new InvalidOperationException("leak");
    }

    sealed class Watching : GameSystem
    {
        public List<Entity> Seen { get; } = [];

        /// <summary>
        /// Called inside the walk, so whatever a test does here counts as done by the system during
        /// its own update.
        /// </summary>
        public Action<Entity> OnSeen { get; set; } = _ => { };

        protected override void Update(float delta)
        {
            // Seen describes the latest update alone, and is empty when nothing had changed.
            Seen.Clear();
            // A change to either component is enough, but the entity must have Health.
            foreach (var entity in World.With<Health>().Changed<Health, Speed>())
            {
                Seen.Add(entity);
                OnSeen(entity);
            }
        }
    }

    readonly EntityGame game = new();
    readonly GameSystems systems;
    readonly World world;
    readonly List<string> lines = [];

    public SystemTests()
    {
        // Both belong to the game, so disposing of the game is enough.
        systems = game.Systems;
        world = game.World;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Systems_run_while_they_are_on_and_have_what_they_require()
    {
        var sailing = systems.Add(new Sailing(lines));
        Frame();
        Assert.Empty(lines);

        var boat = world.Create().Set<Boat>().Set<Sail>();
        Frame("Sailing started", "Sailing updated");
        Frame("Sailing updated");

        boat.Remove<Sail>();
        Frame("Sailing stopped");
        Frame();

        boat.Set<Sail>();
        Frame("Sailing started", "Sailing updated");
        sailing.IsOn = false;
        Frame("Sailing stopped");
        sailing.IsOn = true;
        Frame("Sailing started", "Sailing updated");

        systems.Remove(sailing);
        // No update runs after Remove, so stopping and destroying happen within that call, in this
        // order.
        Assert.Equal(["Sailing stopped", "Sailing destroyed"], lines);
    }

    [Fact]
    public void Groups_places_and_neighbours_set_the_order()
    {
        // Added out of order on purpose. Late goes last because Events follows Simulation, First
        // and Last take the ends of Simulation, and the attributes pull Later before Latest and
        // Earlier before Plain. The two pairs keep the order in which Latest and Plain were added.
        GameSystem[] all =
        [
            new Late(lines), new Last(lines), new Latest(lines), new Plain(lines),
            new Later(lines), new Earlier(lines), new First(lines),
        ];
        foreach (var system in all) systems.Add(system);
        systems.Update(.1f);

        // The list also holds the created and started notes, so it is narrowed to updates and cut
        // down to the class name.
        Assert.Equal(["First", "Later", "Latest", "Earlier", "Plain", "Last", "Late"],
            lines.Where(line => line.EndsWith("updated")).Select(line => line.Split(' ')[0]));
    }

    [Fact]
    public void A_failing_system_is_logged_and_the_next_one_runs()
    {
        var logged = new List<LogLine>();
        using var log = Log.To(logged.Add);
        systems.Add(new Failing());
        systems.Add(new Plain(lines));

        // Failing was added first, so Plain's complete first frame shows that the exception did
        // not end the update.
        Frame("Plain created", "Plain started", "Plain updated");

        Assert.Contains("leak", Assert.Single(logged).Text);
    }

    [Fact]
    public void A_system_sees_what_others_have_changed_since_its_last_update()
    {
        var watching = systems.Add(new Watching());
        var one = world.Create().Set(new Health(1)).Set(new Speed(1));
        var two = world.Create().Set(new Health(2));
        // To a system that has not run yet, everything present is new.
        Sees(one, two);
        Sees();

        // Setting an equal value is no change, whereas asking for a writable reference is one,
        // even if the same value is written back.
        two.Set(new Health(2));
        Sees();
        two.Write<Health>().Value = 2;
        Sees(two);

        one.Set(new Speed(2));
        // two had no Speed before, so adding a component counts like changing it.
        two.Set(new Speed(3));
        Sees(one, two);

        // The value is the same as before, but removing and adding it again still counts as a
        // change.
        one.Remove<Health>().Set(new Health(1));
        Sees(one);

        one.Set<Disabled>();
        Sees();
        // Health and Speed were not touched, yet an entity that comes back into view is reported
        // as changed.
        one.Remove<Disabled>();
        Sees(one);

        void Sees(params Entity[] entities)
        {
            systems.Update(.1f);
            Assert.Equal(entities, watching.Seen);
        }
    }

    [Fact]
    public void Its_own_direct_writes_are_no_news_but_its_recorded_ones_are()
    {
        var watching = systems.Add(new Watching());
        var boat = world.Create().Set(new Health(1));
        // The first update sees the new boat and raises Health from 1 to 2. The second must not
        // see it, or the system would keep waking itself.
        watching.OnSeen = entity => entity.Write<Health>().Value++;
        systems.Update(.1f);
        systems.Update(.1f);
        Assert.Empty(watching.Seen);

        watching.OnSeen = entity => world.EndSimulation.Set(entity, new Health(entity.Get<Health>().Value + 1));
        // The result is not used: asking for the reference is what marks Health as changed from
        // outside.
        boat.Write<Health>();
        systems.Update(.1f);
        systems.Update(.1f);
        // The recorded Set is played back after the system has run, so the next update sees it as
        // news. Health goes from 2 to 3 in the first update and to 4 in the second.
        Assert.Equal([boat], watching.Seen);
        Assert.Equal(4, boat.Get<Health>().Value);
    }

    [Fact]
    public void Recorded_changes_wait_for_their_moment_and_skip_the_dead()
    {
        var boat = world.Create().Set(new Health(1));
        var dead = world.Create().Set<Boat>();
        world.EndSimulation.Set(boat, new Health(2));
        world.EndSimulation.Set(dead, new Health(3));
        // Records are played in order, so 4 overwrites the 2 recorded above.
        world.EndSimulation.Set(boat, new Health(4));
        world.EndSimulation.Do(() =>
        {
            foreach (var entity in world.With<Health>()) entity.Set<Sail>();
        });
        world.BeginPresentation.Destroy(boat);
        // Destroyed after its Set was recorded. Playback has to pass over it, or it would gain
        // Health and then Sail in the recorded action.
        dead.Destroy();

        systems.Update(SystemGroup.Input, .1f);
        Assert.Equal(1, boat.Get<Health>().Value);

        // Updating Movement plays what EndSimulation holds, while the Destroy in BeginPresentation
        // waits until Events is updated.
        systems.Update(SystemGroup.Movement, .1f);
        Assert.Equal(4, boat.Get<Health>().Value);
        Assert.Equal([boat], world.With<Sail>());

        systems.Update(SystemGroup.Events, .1f);
        Assert.False(boat.Exists);
    }

    /// <summary>
    /// A record compares by value, so a test can match a heard event with a new one for the same
    /// boat.
    /// </summary>
    sealed record Sunk(Entity Boat) : IGameEvent;

    [Fact]
    public void Events_reach_listeners_once_the_frame_is_complete()
    {
        var boat = world.Create().Set(new Health(0));
        var heard = new List<Sunk>();
        game.Stage.Events.AddListener<Sunk>(sunk =>
        {
            heard.Add(sunk);
            // Announces again from within the listener, once. The second event must wait for the
            // next complete frame, hence one heard after the first full update and two after the
            // second.
            if (heard.Count == 1) systems.Announce(new Sunk(boat));
        });
        systems.Announce(new Sunk(boat));
        world.BeginPresentation.Destroy(boat);

        // Updating a single group does not complete a frame, so nothing is delivered yet.
        systems.Update(SystemGroup.Views, .1f);
        Assert.Empty(heard);
        systems.Update(.1f);
        Assert.Equal([new(boat)], heard);
        systems.Update(.1f);
        Assert.Equal(2, heard.Count);
    }

    /// <summary>
    /// Without arguments it demands that nothing was written. Clearing the list afterwards is what
    /// keeps one frame's lines out of the next comparison.
    /// </summary>
    void Frame(params string[] expected)
    {
        systems.Update(.1f);
        Assert.Equal(expected, lines);
        lines.Clear();
    }
}
