namespace Velmora.Game.Framework;

/// <summary>Takes failures that no caller handles.</summary>
public interface IApplicationErrorService
{
    void Report(Exception exception);
    void Report(IError error);
}
