using Kestrel.Tidewood.Engine.Commons;
using Kestrel.Tidewood.Engine.Commons.Modules;

namespace Kestrel.Tidewood.Engine.Tests.Commons;

public sealed class ModuleTests
{
    sealed class Module : CoreModule
    {
        public List<string> Calls { get; set; } = [];

        public override void Initialize(IDependencyMapper mapper) => Calls.Add($"init {Name}");

        public override void ResolveModuleDependencies(IDependencyProvider provider) => Calls.Add($"resolve {Name}");

        public override void UnInitialize(IDependencyUnmapper unmapper) => Calls.Add($"end {Name}");

        public override void Tick() => Calls.Add($"tick {Name}");
    }

    [Fact]
    public void Modules_start_in_two_passes_and_end_in_reverse()
    {
        using var test = new TestStage();
        var container = Modularity.Instance(test.Stage)!;
        var calls = container.InstallModule<Module>("a").Calls;
        container.InstallModule<Module>("b").Calls = calls;
        container.AddOnReadyCallback(() => calls.Add("ready"));
        Assert.Throws<InvalidOperationException>(() => container.InstallModule<Module>("a"));

        test.Run(.01);
        Assert.Throws<InvalidOperationException>(() => container.AddOnReadyCallback(() => { }));
        container.Dispose();
        Assert.Equal(
            ["init a", "init b", "resolve a", "resolve b", "ready", "tick a", "tick b", "end b", "end a"], calls);
    }

    [Fact]
    public void Services_are_found_by_type_and_name_until_they_are_unmapped()
    {
        var container = new Modularity();
        container.MapService("plain");
        container.MapService("old", 7);
        container.MapService("new", 7);
        Assert.Equal(("plain", "new"), (container.GetService<string>(), container.GetService<string>(7)));

        container.UnmapService<string>(7);
        Assert.True(container.HasService<string>());
        Assert.Equal("Modularity has no mapping for type System.String with name '7'",
            Assert.Throws<InvalidOperationException>(() => container.GetService<string>(7)).Message);
    }

    [Fact]
    public void A_singleton_comes_back_only_after_it_was_disposed()
    {
        using var test = new TestStage();
        var first = Modularity.Instance(test.Stage)!;
        Assert.Same(first, Modularity.Instance(test.Stage));
        first.Dispose();

        var second = Modularity.Instance(test.Stage)!;
        Assert.NotSame(first, second);
        second.Object.Destroy();
        Assert.Null(Modularity.Instance(test.Stage));
    }

    [Fact]
    public void Delayed_calls_end_with_their_helper()
    {
        using var test = new TestStage();
        var helper = RoutineHelper.Instance(test.Stage)!;
        var calls = new List<int>();
        helper.DelayedCall(1, () => calls.Add(1));
        helper.DelayedCall(2, () => calls.Add(2));
        test.Run(1.5);
        helper.Object.Destroy();
        test.Run(1);
        Assert.Equal([1], calls);
    }

    [Fact]
    public void Only_files_that_end_in_the_core_extension_lose_it()
    {
        var folder = Directory.CreateTempSubdirectory();
        var nested = folder.CreateSubdirectory("nested");
        foreach (var name in new[] { "a.core", "b.core.txt" })
            File.WriteAllText(Path.Combine(nested.FullName, name), "");
        CoreFileUtil.RemoveCoreExtension(folder.FullName);
        Assert.Equal(["a", "b.core.txt"], nested.GetFiles().Select(file => file.Name).Order());
        folder.Delete(recursive: true);
    }
}
