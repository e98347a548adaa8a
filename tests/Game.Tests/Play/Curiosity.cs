using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>
/// What a player does with a dialog: takes what is there to be taken, leafs through the tabs, and presses once each
/// button that it has never pressed, wherever that leads.
/// </summary>
sealed class Curiosity
{
    /// <summary>In one visit: there is an island to look after, too. Newcomers have no coins for experiments.</summary>
    const int MostPresses = 20, FirstLevel = 8;

    static readonly string[] Takes =
    [
        "inbox.claim", "dailyQuest.completed", "achievement.claim", "season.collect", "ladder.collect",
        "cruise.collect",
        "growthFund.collect", "container.open", "questBook.collect",
    ];

    /// <summary>Of what destroys something, this is soon made good.</summary>
    static readonly string[] Harmless =
        ["inbox.delete.yes", "chat.close.yes", "cruise.discard.yes", "guildMembers.kick.yes"];

    readonly HashSet<string> pressed = [];
    int visit, presses;

    /// <summary>Looks at whatever is in front, until nothing is but <paramref name="behind"/>.</summary>
    public void LookAtAll(Islander player, View? behind = null)
    {
        while (player.Get<IUiStackingService>().Front is { } front && front != behind && !front.Ended.IsCompleted)
        {
            Look(player, front);
            player.CloseAll(until: behind);
        }
    }

    /// <summary>Presses one new button outside of all dialogs, if there is any.</summary>
    public bool TryNew(Islander player, UiNode place)
    {
        if (FindNew(player, place) is not { } control) return false;
        Press(player, control);
        LookAtAll(player);
        return true;
    }

    void Look(Islander player, View view)
    {
        if (view is InGameAdvertisementDialog)
        {
            player.WatchVideo();
            return;
        }
        Take(player, view);
        Explore(player, view);
        foreach (var tab in view.All<Tab>().Skip(1).ToList())
        {
            if (view.Ended.IsCompleted) return;
            if (!tab.Exists || !player.Press(tab)) continue;
            Take(player, view);
            Explore(player, view);
        }
    }

    /// <summary>The test store would give everything away.</summary>
    void Explore(Islander player, View view)
    {
        while (view is not TestPurchaseDialog && !view.Ended.IsCompleted && FindNew(player, view) is { } control)
        {
            Press(player, control);
            LookAtAll(player, behind: view);
        }
    }

    void Press(Islander player, Pressable control)
    {
        presses++;
        pressed.Add(Describe(control));
        player.Press(control);
        player.Hand.RunFor(.5);
    }

    Pressable? FindNew(Islander player, UiNode place)
    {
        if (visit != player.Visits) (visit, presses) = (player.Visits, 0);
        if (player.TimesByHand == 0 || player.Level < FirstLevel || presses >= MostPresses) return null;
        // To find out whether one is reachable may give a list other rows.
        return place.All<Pressable>().ToList().FirstOrDefault(control =>
            control is { IsAvailable: true, IsBusy: false } and not Tab && !IsHarmful(control)
            && !pressed.Contains(Describe(control)) && player.Hand.IsReachable(control));
    }

    /// <summary>Red ones destroy.</summary>
    static bool IsHarmful(Pressable control) => (control as Button)?.Colors == Palette.Red
        && !Harmless.Any(name => control.Name == name || TextOf(control) == name);

    static string? TextOf(Pressable control) =>
        (control.All<Localizer>().FirstOrDefault()?.Shows as LocalizerParams.Keyed)?.Key;

    /// <summary>By its place and its text, so that all but the first rows of a list count as one.</summary>
    static string Describe(Pressable control)
    {
        const int Rows = 3;
        var places = "";
        for (SceneObject? at = control; at is not (null or View); at = at.Parent)
            places += Math.Min(at.SiblingIndex, Rows);
        return $"{control.Path} {places} {TextOf(control)}";
    }

    static void Take(Islander player, View view)
    {
        player.Hand.RunFor(1.2); // Some things count as seen after a second.
        for (var taken = 0; taken < 20 && TakeSomething(player, view); taken++) ;
    }

    static bool TakeSomething(Islander player, View view)
    {
        foreach (var text in Takes)
            if (view.FindControl(text) is { IsAvailable: true, IsBusy: false } control
                && player.Hand.IsReachable(control))
            {
                player.Press(control);
                player.Hand.RunFor(.5);
                player.CloseAll(until: view);
                return !view.Ended.IsCompleted;
            }
        return false;
    }
}
