/*
 * Checks the queue of application errors: one error at a time is offered to the registered
 * handlers in turn, and the next follows once it is settled. The nested Handler leaves each offer
 * open until the test calls Answer or Fail, so a test decides when the queue moves. Nothing is
 * awaited in between, so the tests rely on the service going on within that call.
 */
namespace Velmora.Tests;

public class ApplicationErrorServiceTests
{
    readonly ApplicationErrorService _errors = new();
    readonly Handler _handler = new();

    [Fact]
    public void Errors_that_arrive_meanwhile_wait_and_the_lowest_priority_value_comes_first()
    {
        _errors.RegisterHandler(_handler);
        _errors.Report(new Error("first", 1));
        _errors.Report(new Error("later", 1));
        // This overtakes "later", which was reported before it, but not "first", which is already
        // with the handler.
        _errors.Report(new Error("urgent", 0));
        Assert.Equal(["first"], _handler.Offered);

        for (var i = 0; i < 3; i++) _handler.Answer(true);

        Assert.Equal(["first", "urgent", "later"], _handler.Offered);
    }

    [Fact]
    public void The_next_handler_sees_only_what_the_one_before_declines()
    {
        var second = new Handler();
        _errors.RegisterHandler(_handler);
        _errors.RegisterHandler(second);
        _errors.Report(new Error("taken", 0));
        _errors.Report(new Error("declined", 1));

        // True settles "taken", so the second handler doesn't see it; false passes "declined" on.
        _handler.Answer(true);
        _handler.Answer(false);

        Assert.Equal(["declined"], second.Offered);
    }

    /// <summary>
    /// A failure is logged by type and message, while a cancellation ends the offer without a line.
    /// In both cases the next error must follow.
    /// </summary>
    public static TheoryData<Exception, string[]> Ends => new()
    {
        { new IOException("broken handler"), ["IOException: broken handler"] },
        { new OperationCanceledException("the screen has closed"), [] },
    };

    [Theory]
    [MemberData(nameof(Ends))]
    public void A_handler_that_fails_is_logged_and_does_not_hold_up_the_queue(Exception end, string[] logged)
    {
        _errors.RegisterHandler(_handler);
        _errors.Report(new Error("first", 1));
        _errors.Report(new Error("second", 1));

        var log = ListenWhile(() => _handler.Fail(end));

        Assert.Equal(["first", "second"], _handler.Offered);
        Assert.Equal(logged, log);
    }

    [Fact]
    public void An_exception_that_nobody_handles_is_logged_and_the_queue_goes_on()
    {
        _errors.RegisterHandler(_handler);
        _errors.Report(new IOException("unexpected"));
        _errors.Report(new Error("next", 1));

        var log = ListenWhile(() => _handler.Answer(false));

        // An exception that every handler declines gives two lines, first that nobody could handle
        // it and then the exception itself.
        Assert.Equal(["No error handler could handle the error. UnhandledException: unexpected", "IOException: unexpected"], log);
        Assert.Equal(["unexpected", "next"], _handler.Offered);
    }

    [Fact]
    public void A_handler_is_registered_once()
    {
        _errors.RegisterHandler(_handler);

        // The same instance twice is refused with an exception, so an error can't be offered to it
        // twice.
        Assert.Throws<ArgumentException>(() => _errors.RegisterHandler(_handler));
    }

    /// <summary>The lines that this thread writes to the log.</summary>
    static List<string> ListenWhile(Action action)
    {
        List<string> lines = [];
        var thread = Environment.CurrentManagedThreadId;
        void Add(string text, string trace, LogLevel level)
        {
            // The log's event is static, so tests running at the same time on other threads would
            // otherwise add their lines here.
            if (Environment.CurrentManagedThreadId == thread) lines.Add(text);
        }
        EngineLog.Received += Add;
        action();
        EngineLog.Received -= Add;
        return lines;
    }

    sealed record Error(string Message, int Priority) : IError
    {
        public string Id => "test";
    }

    /// <summary>Keeps each error until the test answers.</summary>
    sealed class Handler : IErrorHandler
    {
        TaskCompletionSource<bool> _answer = new();

        public List<string> Offered { get; } = [];

        public Task<bool> TryHandleErrorAsync(IError error)
        {
            Offered.Add(error.Message);
            // Each offer needs its own source, because one can be completed just once. Answer and
            // Fail therefore always refer to the newest offer.
            _answer = new();
            return _answer.Task;
        }

        public void Answer(bool isHandled) => _answer.SetResult(isHandled);

        public void Fail(Exception failure) => _answer.SetException(failure);
    }
}
