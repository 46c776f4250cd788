using System.Reflection;
using Velmora.Tests;
using Xunit.v3;

[assembly: TestFramework(typeof(SideBySideFramework))]

namespace Velmora.Tests;

/// <summary>A process holds one game at a time, so the tests of this assembly are shared out to several processes.</summary>
public sealed class SideBySideFramework : XunitTestFramework
{
    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) =>
        new SideBySideExecutor(new XunitTestAssembly(assembly, configFileName: null, assembly.GetName().Version));
}
