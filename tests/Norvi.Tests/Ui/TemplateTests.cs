/*
 * Builds the registered templates one after the other and checks that each component in them,
 * sleeping ones included, finds the parts it binds to.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class TemplateTests
{
    [Fact]
    public void Every_template_has_the_parts_that_its_components_look_for()
    {
        using var app = new TestApp();
        Assert.NotEmpty(Templates.Paths);
        // Gathered over the whole loop, so one failing run names all gaps as path: component.part.
        var missing = new List<string>();
        foreach (var path in Templates.Paths.Order())
        {
            foreach (var component in Templates.Create(path).FindAll<Component>(inactiveToo: true))
            {
                PartBinding.Bind(component);
                missing.AddRange(PartBinding.Missing(component).Select(part => $"{path}: {component.GetType().Name}.{part}"));
            }
        }
        Assert.Empty(missing);
    }
}
