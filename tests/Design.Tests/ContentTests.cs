namespace Kestrel.Tidewood.Design.Tests;

public class ContentTests
{
    [Fact]
    public void Files_name_records_and_items_instead_of_numbers()
    {
        var design = DesignData.Load(ShippedContent.Folder);

        var bread = design.Recipes["bread"];
        Assert.Equal("bakery", design.BuildingGroups[bread.BuildingGroupId].Name);
        Assert.Equal([new(design.Resources["flour"].Item, 2)], bread.Cost);
    }
}
