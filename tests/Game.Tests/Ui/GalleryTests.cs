/*
 * Opens the scenes of the gallery and the panels of the buildings on several screens and collects
 * whatever LayoutFaults finds broken in them. SetUp comes first in both tests, then time passes
 * through Settle, Check or CheckHud adds to the shared list of faults, and ExpectNoFaults fails at
 * the end with the whole list. One run thus reports many faults instead of stopping at the first.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

/// <summary>Whatever is logged as an error fails these tests, too.</summary>
public sealed class GalleryTests : IDisposable
{
    /// <summary>
    /// Language, width and height of the window, and the factor by which the player enlarges the
    /// interface. The last row is the tightest: German texts at one and a half times the size in
    /// the smallest window.
    /// </summary>
    public static readonly TheoryData<string, int, int, float> Screens = new()
    {
        { "en", 800, 600, 1 },
        { "en", 3840, 2160, 1.5f },
        { "de", 800, 600, 1.5f },
    };

    /// <summary>
    /// These scenes are still opened and their views count as seen; only the search for layout
    /// faults passes over them.
    /// </summary>
    static readonly string[] OverfullOnPurpose = ["dialogs/long-texts", "widgets/buttons"];

    readonly TestIsland island = new(sample: SampleStart.GalleryLevel);
    readonly List<string> faults = [];

    public void Dispose() => island.Dispose();

    [Theory]
    [MemberData(nameof(Screens))]
    public void Every_view_has_a_scene_that_opens_lacks_no_text_and_fits(
        string language, int width, int height, float textSize)
    {
        SetUp(language, width, height, textSize);
        // Names of the concrete views in the game's assembly. A view leaves the set when an
        // instance of exactly its class is on show, so a scene with a subclass does not cover its
        // base class.
        var unseen = typeof(GameSetup).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(View)) && !type.IsAbstract).Select(type => type.Name).ToHashSet();
        foreach (var scene in island.Get<Gallery>().Names)
        {
            var view = island.Finish(island.Get<Gallery>().ShowAsync(scene));
            Settle();
            // A celebration can't be left before all of it has arrived.
            for (var more = 0; more < 4 && view is
                { StackingCategory: UiStackingCategory.Dialog, ClosesOnBackgroundTap: false }; more++) Settle();
            unseen.ExceptWith(island.Player.Ui.All<View>(inactiveToo: true).Select(shown => shown.GetType().Name));
            if (!OverfullOnPurpose.Contains(scene)) Check(scene, view);
            view.CompleteWithDefault();
            island.Player.Until(() => view.IsDestroyed, what: $"the end of {scene}");
        }
        faults.AddRange(unseen.Select(view => $"{view} has no scene"));
        ExpectNoFaults();
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void The_hud_and_the_panel_of_every_building_fit_and_no_controls_overlap(
        string language, int width, int height, float textSize)
    {
        SetUp(language, width, height, textSize);
        island.Player.Until(() => island.Get<Gallery>().IsReady);
        Settle();
        // Panels are added up one by one, so an area that two of them share counts twice. With a
        // text size of 1.5 the limit below is .3, which is 144,000 of the 480,000 pixels of an 800
        // by 600 window.
        var covered = island.Get<Hud>().Panels.Sum(panel => panel.WindowBounds.Width * panel.WindowBounds.Height);
        // Who asks for a larger interface gives it more of the window.
        Assert.InRange(covered / (width * height), 0, .2 * textSize);
        if (island.Player.Ui.FindControl("fold") is { } fold) island.Player.Click(fold);
        CheckHud("the island");
        // Copied into a list first, because the loop lets the game run and the world may change
        // meanwhile.
        var buildings = island.Get<Engine.Entities.World>().With<Building>().ToList();
        foreach (var building in buildings.DistinctBy(building => building.Get<Building>().Type))
        {
            island.Get<IBuildingSelection>().Select(building);
            CheckHud(building.Get<Building>().Type.Name);
        }
        // The last building is still selected here. If no panel had opened, the checks above would
        // have passed without measuring one.
        Assert.NotNull(island.Player.Find<BuildingHud>());
        ExpectNoFaults();
    }

    void SetUp(string language, int width, int height, float textSize)
    {
        island.Get<ILocalizationService>().TrySetLanguage(language);
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        island.Get<UiRoot>().PlayersFactor = textSize;
    }

    /// <summary>A second and a half, in few frames.</summary>
    void Settle()
    {
        for (var frame = 0; frame < 15; frame++) island.Player.Sleep(TimeSpan.FromSeconds(.1));
    }

    /// <summary>Some scenes take several seconds until everything has arrived.</summary>
    void Check(string scene, UiNode root)
    {
        // A query that runs anew whenever it is read, not a result. That is why the loop below
        // sees the layout change: it ends once a fresh search finds nothing, or after six rounds
        // of a second and a half, and the faults added are those of that last moment.
        var found = LayoutFaults.In(root, island.Player.Ui.WindowBounds);
        for (var tries = 0; tries < 6 && found.Any(); tries++) Settle();
        faults.AddRange(found.Select(fault => $"{scene}: {fault}"));
    }

    void CheckHud(string scene)
    {
        Settle();
        var hud = island.Get<Hud>();
        UiNode[] parts = [.. hud.Panels.Where(panel => panel.Interactable), hud.Find<BuildingModeHuds>()!];
        foreach (var part in parts) Check(scene, part);
        // Compares each pair of parts once: of three parts, the first is held against the second
        // and third, the second against the third. Controls within the same part are not compared,
        // since a control may well contain another.
        foreach (var (index, part) in parts.Index())
        {
            var overlaps =
                from control in ControlsOf(part)
                from other in parts.Skip(index + 1).SelectMany(ControlsOf)
                where control.WindowBounds.Overlaps(other.WindowBounds)
                select $"{scene}: {LayoutFaults.Describe(control)} overlaps {LayoutFaults.Describe(other)}";
            // One overlap per part is enough, as two panels that lie on each other would otherwise
            // report each pair of their controls.
            faults.AddRange(overlaps.Take(1));
        }
    }

    void ExpectNoFaults()
    {
        // A missing text does not show up as a layout fault, so it is picked out of the log of the
        // whole test, just before the list is judged.
        faults.AddRange(island.Lines.Where(line => line.Contains("There is no text")));
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
    }

    static IEnumerable<UiNode> ControlsOf(UiNode part) => part.All<UiNode>().Where(node => node.BlocksPointer);
}
