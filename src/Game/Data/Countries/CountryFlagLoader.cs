using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Data.Countries;

/// <summary>The flag for a country code. For an unknown code, and for "no country", its place stays empty.</summary>
public sealed class CountryFlagLoader : UiNode
{
    readonly FlagView flag;
    string? code;

    public CountryFlagLoader(float width = 60)
    {
        Align = Align.Center;
        Children = [flag = new() { Width = width, Height = width * 2 / 3 }];
    }

    /// <summary>Without a flag it takes no room either.</summary>
    public bool ShouldDisableWhenUnavailable { get; init; }

    public void SetFlag(string? countryCode)
    {
        code = countryCode;
        if (IsEnabled) Show();
    }

    public void Clear() => SetFlag(null);

    protected override void OnEnabled() => Show();

    void Show()
    {
        Get<ICountriesService>().TryGetCountryBalancingAsset(code, out var country);
        flag.Image = country is { Name: not CountryType.Unavailable } ? country.Flag : null;
        flag.Active = flag.Image is not null || !ShouldDisableWhenUnavailable;
    }

    sealed class FlagView : UiNode
    {
        public string? Image
        {
            get;
            set
            {
                field = value;
                Repaint();
            }
        }

        protected override Picture? Look(int width, int height) =>
            Image is null ? null : new Flag(Image, width, height);
    }

    sealed record Flag(string Image, int Width, int Height) : Picture(Width, Height)
    {
        public override void Paint(Painter painter) => painter.Image(Image, painter.Box);
    }
}
