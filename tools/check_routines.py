#!/usr/bin/env python3
"""Finds statements with co_await that g++ 12 compiles and that then crash.

    check_routines.py [--since STAMP] FILE...

With --since only files changed after that file was written are read, and it is written anew when all are
well. docs/architecture.md has the rules. This goes by patterns: write a statement that it dislikes in two.
"""
import re
import sys
from pathlib import Path

CLOSING = {"(": ")", "[": "]", "{": "}"}
BLOCK_BEFORE = re.compile(r"(^|[;{}):]|\b(else|do|try|const|override|final|noexcept|mutable)|->\s*[\w:<>, *&]+)\s*$")
LABEL = re.compile(r"\s*(case\b(?:[^:]|::)+|default\s*|\w+\s*):(?!:)")
HEAD = re.compile(r"\s*(?:(else|do)\b|(?:if|while|for|switch)\s*(?:constexpr\s*)?(\())")
ALLOWED_BEFORE = re.compile(r"\s*(co_return|.*[\w\])>*&]\s*=)?\s*", re.S)
HARMLESS_CAPTURES = re.compile(r"\s*(this|&\s*\w*|,|\s)*")
LAMBDA = re.compile(r"\[([^\[\]]*)\]\s*(?:\([^()]*\)\s*)?(?:mutable\s*)?(?:->\s*[\w:<>]+\s*)?\{")
ROUTINE_LAMBDA = re.compile(r"(?:\b(\w+)\s*=\s*)?\[([^\[\]]+)\]\s*(?:\([^()]*\)\s*)?(?:mutable\s*)?"
                            r"->\s*(?:Engine::)?Routine(?:Of<[^{}]*>)?\s*\{")


def without_comments_and_texts(code):
    def blank(found):
        text = found[0]
        return '""' + "\n" * text.count("\n") if text[0] == '"' else re.sub(r"[^\n]", " ", text)
    return re.sub(r"//[^\n]*|/\*.*?\*/|R\"\((?:.*?)\)\"|\"(?:\\.|[^\"\\\n])*\"|'(?:\\.|[^'\\\n])'", blank, code,
                  flags=re.S)


def after_bracket(code, opening):
    """The place behind the bracket that closes the one at opening."""
    depth = 0
    for at in range(opening, len(code)):
        depth += (code[at] in "([{") - (code[at] in ")]}")
        if depth == 0:
            return at + 1
    return len(code)


def statement_start(code, at):
    depth = 0
    while at > 0:
        sign = code[at - 1]
        if sign in ")]":
            depth += 1
        elif sign in "([":
            depth -= 1
        elif sign == ";" and depth <= 0 or sign == "}" and depth <= 0:
            break
        elif sign == "{" and depth <= 0 and BLOCK_BEFORE.search(code[max(0, at - 200):at - 1]):
            break
        at -= 1
    return at


def statement_end(code, at):
    while at < len(code) and code[at] not in ";}":
        at = after_bracket(code, at) if code[at] in CLOSING else at + 1
    return at


def without_heads(before):
    """Drops labels, else, and finished conditions: they are no part of the awaiting expression."""
    while True:
        label, head = LABEL.match(before), HEAD.match(before)
        if head and head[2]:
            end = after_bracket(before, head.start(2))
            if before[:end].count("(") != before[:end].count(")"):
                return before
            before = before[end:]
        elif head or label:
            before = before[(head or label).end():]
        else:
            return before


def without_harmless_lambdas(awaited):
    any_capture = re.match(r"\s*(Engine::)?Until\s*\(", awaited)  # which takes only trivial ones
    at = 0
    while found := LAMBDA.search(awaited, at):
        at = found.start() + 1
        if any_capture or HARMLESS_CAPTURES.fullmatch(found[1]):
            awaited = awaited[:found.start()] + "F" + awaited[after_bracket(awaited, found.end() - 1):]
    return awaited


def faults(code):
    """Pairs of position and what is wrong there."""
    code = without_comments_and_texts(code)
    for found in re.finditer(r"\bco_await\b", code):
        before = without_heads(code[statement_start(code, found.start()):found.start()])
        awaited = without_harmless_lambdas(code[found.end():statement_end(code, found.end())])
        if not ALLOWED_BEFORE.fullmatch(before) or before.count("(") != before.count(")"):
            yield found.start(), "co_await inside a larger expression or a condition"
        elif re.search(r"\?|&&|\|\|", before + awaited):
            yield found.start(), "co_await together with ?:, && or ||"
        elif "{" in awaited:
            yield found.start(), "co_await with a braced value or an owning lambda: name it on the line before"
    for found in ROUTINE_LAMBDA.finditer(code):
        end = after_bracket(code, found.end() - 1)
        name = found[1]
        if code[end:end + 1] == "(" or name and re.search(rf"\bStart\(\s*{name}\(", code[end:]):
            yield found.start(), "a capturing routine is handed over uncalled: Start([x]() -> Routine {...})"


def main(arguments):
    stamp = None
    if arguments[:1] == ["--since"]:
        stamp, arguments = Path(arguments[1]), arguments[2:]
    since = stamp.stat().st_mtime if stamp and stamp.exists() else 0
    bad = 0
    for name in arguments:
        path = Path(name)
        if not path.exists() or path.stat().st_mtime < since:
            continue
        code = path.read_text()
        for at, what in faults(code) if "Routine" in code or "co_await" in code else []:
            print(f"{name}:{code.count(chr(10), 0, at) + 1}: error: {what}", file=sys.stderr)
            bad += 1
    if stamp and not bad:
        stamp.touch()
    return bad > 0


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
