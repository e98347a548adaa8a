/*
 * Looks up dialogs and controls in a running game by class, by text and by kind, and checks what
 * the lookups answer while things open, close and change. Each test starts a TestIsland of its own
 * and moves its time on through Player, because views need that time to appear and to fade away.
 * The two registry tests work from opposite ends: one goes through the enum of kinds and searches
 * the interface for them, the other follows a single control from its registration to its end.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class FindingControlsTests
{
    [Fact]
    public void A_dialog_is_found_and_closed_by_its_class_even_while_another_of_its_kind_fades()
    {
        using var island = new TestIsland();
        var views = island.Get<IUiStackingService>();
        var known = island.Get<IUiIdentifierService>();
        // Made from the class alone, so it fits both dialogs below and the lookup has to choose
        // between them.
        var identifier = UiIdentifier.Of<SettingsDialog>();
        var first = views.Open(new SettingsDialog());
        island.Player.RunFor(.5);
        // Closes without waiting, so the first dialog is still fading when the second one opens.
        first.CloseInBackground();
        var answer = views.AskAsync(new SettingsDialog());
        island.Player.RunFor(1);

        Assert.True(known.TryGetSceneObjectByUiIdentifier(identifier, out var dialog));
        Assert.NotSame(first.Instance, dialog);
        known.TryForceCloseDialog(identifier);
        island.Finish(answer);
        island.Player.Until(() => !known.Exists(identifier));
    }

    [Fact]
    public void A_control_is_found_by_its_text()
    {
        using var island = new TestIsland();
        Assert.IsType<StorageButton>(island.Get<UiRoot>().FindControl("hud.storage"));
    }

    [Fact]
    public void The_controls_of_the_hud_and_the_dialogs_are_known_by_their_kinds()
    {
        using var island = new TestIsland(sample: SampleStart.GalleryLevel);
        var registry = island.Get<IUiElementRegistryService>();
        var gallery = island.Get<Gallery>();
        // Starts with the whole enum and ends empty only if each kind was registered during at
        // least one look. A kind added to the enum without a control on show therefore fails the
        // test.
        var unseen = Enum.GetValues<UiElementType>().ToHashSet();
        foreach (var scene in gallery.Names)
        {
            var view = island.Finish(gallery.ShowAsync(scene));
            for (var frame = 0; frame < 3; frame++) island.Player.Sleep(TimeSpan.FromSeconds(.2));
            // Has to come before the view is closed, as the controls of a scene go with it.
            Look();
            view.CompleteWithDefault();
            island.Player.Until(() => view.IsDestroyed);
        }

        var home = TestIsland.Design.BuildingGrounds["home"];
        var house = TestIsland.Design.Buildings["house-1"];
        var grounds = island.Get<IBuildingGroundService>();
        var place = grounds.GetNextFreeGridPosition(home.Id, house.XExtend, house.YExtend);
        var camera = island.Get<IGameCamera>();
        camera.Place(new(-90, 0, -90)); // Over open water.
        island.Player.RunFor(1);
        Look();
        island.Finish(island.Get<IBuildingService>().ConstructBuildingAsync(house, home, place));
        // Points the camera at the middle of the rectangle that the house covers: it starts at the
        // free place and is as wide and deep as the extents of the house.
        camera.Place(grounds[home.Id].Current.MiddleOf(new(place.X, place.Y, house.XExtend, house.YExtend)));
        // One second more than the construction takes, so that the next look finds the house past
        // that time.
        island.Player.RunFor(house.ConstructionTime + 1);
        Look();
        island.Get<IBuildingPlacement>().CreatePreviewBuilding(house, home.Id, PlaceBuildingType.Construct);
        island.Player.RunFor(1);
        Look();
        Assert.Empty(unseen);

        // Kinds are only taken out, so the looks add up and a control may be gone again by the
        // next one.
        void Look() => unseen.RemoveWhere(kind => registry.TryGetRegisteredUiElementsByUiElementType(kind, out _));
    }

    [Fact]
    public void A_recycled_control_is_known_by_what_it_shows_now_until_it_is_gone()
    {
        using var island = new TestIsland();
        var registry = island.Get<IUiElementRegistryService>();
        var told = new List<object?>();
        island.Events.AddListener<UiElementRegisteredEvent>(added => told.Add(added.NewUiElement.Data));
        var registerer = new UiElementRegisterer(UiElementType.QuestScrollerItem) { Data = "bread" };
        var cell = island.Get<UiRoot>()[UiStackingCategory.Hud].Add(new UiNode { Components = [registerer] });

        // Repeats the value it already has, which must not be announced: three assignments lead to
        // only two entries in the list.
        registerer.Data = "bread";
        registerer.Data = "fish";
        // Read before the cell is destroyed but checked afterwards, so the entry has to outlast
        // its control.
        registry.TryGetRegisteredUiElementsByUiElementType(UiElementType.QuestScrollerItem, out var entries);
        cell.Destroy();

        Assert.Equal(["bread", "fish"], told);
        Assert.Equal("fish", Assert.Single(entries).Data);
        Assert.False(registry.TryGetRegisteredUiElementsByUiElementType(UiElementType.QuestScrollerItem, out _));
    }
}
