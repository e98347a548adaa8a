using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A row of tabs, and the page of the open one below it.</summary>
public sealed class Tabs : Column
{
    readonly List<Tab> tabs;
    readonly Dictionary<Tab, UiNode> pages = [];

    public Tabs(params IEnumerable<Tab> tabs)
    {
        this.tabs = [.. tabs];
        Spacing = 21;
        Children = [new Row { Spacing = 18, Margin = new(12, 0), Children = this.tabs }];
        var group = new ToggleGroup();
        foreach (var tab in this.tabs)
        {
            tab.Group = group;
            tab.Opened = Show;
            tab.VisibilityChanged = () => ShowPage(this.tabs[Open]);
        }
        this.tabs[0].SetSilently(true);
    }

    /// <summary>Called with the number of the open tab: when the tabs are first shown, and after each change.</summary>
    public Action<int>? Changed { get; set; }

    public int Open
    {
        get => tabs.FindIndex(tab => tab.IsOn);
        set => tabs[value].IsOn = true;
    }

    protected override void OnCreated() => Show(tabs[Open]);

    void Show(Tab open)
    {
        ShowPage(open);
        if (IsEnabled && pages.TryGetValue(open, out var shown)) Tween.Fade(shown, 1, .15f, from: 0);
        Changed?.Invoke(Open);
    }

    void ShowPage(Tab open)
    {
        foreach (var (tab, other) in pages) other.Active = tab == open && tab.Active;
        if (open is not { Active: true, Page: { } create } || pages.ContainsKey(open)) return;
        var page = pages[open] = create();
        page.Grow = 1;
        Add(page);
    }
}
