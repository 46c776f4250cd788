using Velmora.Server.Storage;

namespace Velmora.Server.GraphQl;

sealed class AnswerTables : ITables
{
    public string Name => "answers";

    public string[] Steps =>
    [
        "create table if not exists answers (player text not null, request text not null, at integer not null, answer blob not null, primary key (player, request)) without rowid",
        // Rows in the order of their coming: a flush then touches the same few pages, however long the answers are.
        """
        alter table answers rename to earlier_answers;
        create table answers (player text not null, request text not null, at integer not null, question blob, answer blob not null, unique (player, request));
        insert into answers (player, request, at, answer) select * from earlier_answers;
        drop table earlier_answers;
        create index answers_by_time on answers (at)
        """,
    ];

    public string Forget => "delete from answers where player = $player";
}
