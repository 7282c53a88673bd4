import { Dictionary } from "../basecore/Dictionary";

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Value = any;
type ExpressionFunction = (args: Value[]) => Value;

/** Operators by precedence, highest first. */
const PRECEDENCE = ["*", "/", "+", "-", ">=", ">", "<=", "<", "==", "!=", "&&", "||"];

/** Matches an operand with its prefixes and the operator behind it. */
const STEP = /([-!]*)([^-+*/?<>=&|!(),]+)(>=|<=|==|!=|&&|\|\||[-+*/?<>=]|$)/gy;

/** Followed by an index, replaces an intermediate result in the remaining text. */
const RESULT = "\u0001";

/** An operand whose value is already known. */
class ExpressionCacheVo {
  constructor(readonly value: Value) {}
}

/**
 * Evaluates short formulas from data: numbers, variables, plain texts and function calls, joined by operators. "*" binds tighter than "/",
 * and "+" tighter than "-".
 */
export class ExpressionParser {
  private readonly variables = new Dictionary<string, Value>();
  private readonly functions = new Dictionary<string, ExpressionFunction>();

  private readonly operators: Readonly<Record<string, (a: Value, b: Value) => Value>> = {
    "*": (a, b) => a * b,
    "/": (a, b) => a / b,
    "+": (a, b) => a + b,
    "-": (a, b) => a - b,
    ">=": (a, b) => a >= b,
    ">": (a, b) => a > b,
    "<=": (a, b) => a <= b,
    "<": (a, b) => a < b,
    // eslint-disable-next-line eqeqeq -- data compare flags with 1 and 0
    "==": (a, b) => a == b,
    // eslint-disable-next-line eqeqeq
    "!=": (a, b) => a != b,
    "&&": (a, b) => !!(a && b),
    "||": (a, b) => !!(a || b),
  };

  /** Throws on an expression that can't be read and on an unknown function. */
  run(expression: string): Value {
    let text = expression.replace(/[\s"';]/g, "");
    const results: ExpressionCacheVo[] = [];
    for (let close = text.indexOf(")"); close >= 0; close = text.indexOf(")")) {
      const open = text.lastIndexOf("(", close);
      if (open < 0) throw new Error(`no "(" for a ")" in ${expression}`);
      const name = this.getLeftName(text.slice(0, open));
      const inside = text.slice(open + 1, close);
      let value: Value;
      if (name) {
        const args = inside ? inside.split(",") : [];
        value = this.call(name, args.map((arg) => this.evaluate(arg, results)));
      } else value = this.evaluate(inside, results);
      text = text.slice(0, open - name.length) + RESULT + results.length + text.slice(close + 1);
      results.push(new ExpressionCacheVo(value));
    }
    return this.evaluate(text, results);
  }

  addVariable(name: string, value: Value): void {
    this.variables.add(name, value);
  }

  getVariable(name: string): Value {
    return this.variables.getValue(name);
  }

  removeVariable(name: string): void {
    this.variables.remove(name);
  }

  clearVariable(): void {
    this.variables.clear();
  }

  addFunction(name: string, fun: ExpressionFunction): void {
    this.functions.add(name, fun);
  }

  removeFunction(name: string): void {
    this.functions.remove(name);
  }

  clearFunction(): void {
    this.functions.clear();
  }

  /** Returns the index of the operator to apply next, the leftmost of equal ones; unknown operators come first. */
  getNextSign(signs: Iterable<string>): number {
    const ranks = Array.from(signs, (sign) => PRECEDENCE.indexOf(sign));
    return ranks.indexOf(Math.min(...ranks));
  }

  /** The name that the text ends with. */
  getLeftName(text: string): string {
    return /[^-(),+*/?<>=&|!]*$/.exec(text)![0];
  }

  /** The name that the text begins with. */
  getRightName(text: string): string {
    return /^[^-(),+*/?<>=&|!]*/.exec(text)![0];
  }

  /** Applies an operator to two operands: texts of an expression, or values. */
  deal(left: unknown, right: unknown, sign: string): Value {
    return this.operators[sign]?.(this.read(left), this.read(right)) ?? 0;
  }

  private call(name: string, args: Value[]): Value {
    const fun = this.functions.getValue(name);
    if (!fun) throw new Error(`no function ${name} for an expression`);
    return fun(args);
  }

  /** Evaluates a part without parentheses. */
  private evaluate(text: string, results: readonly ExpressionCacheVo[]): Value {
    const operands: unknown[] = [];
    const signs: string[] = [];
    let matchedLength = 0;
    for (const [step, prefixes, name, sign] of text.matchAll(STEP)) {
      let operand: unknown = name!.startsWith(RESULT) ? results[Number(name!.slice(1))] : name;
      for (const prefix of [...prefixes!].reverse()) {
        const value = this.read(operand);
        operand = new ExpressionCacheVo(prefix === "!" ? !value : -value);
      }
      operands.push(operand);
      if (sign) signs.push(sign);
      matchedLength += step.length;
    }
    if (matchedLength < text.length || operands.length !== signs.length + 1) throw new Error(`malformed expression ${text}`);
    while (signs.length) {
      const index = this.getNextSign(signs);
      const value = this.deal(operands[index], operands[index + 1], signs[index]!);
      signs.splice(index, 1);
      operands.splice(index, 2, new ExpressionCacheVo(value));
    }
    return this.read(operands[0]);
  }

  private read(operand: unknown): Value {
    if (operand instanceof ExpressionCacheVo) return operand.value;
    if (typeof operand !== "string") return operand;
    if (this.variables.contains(operand)) return this.variables.getValue(operand);
    return operand === "" || Number.isNaN(Number(operand)) ? operand : Number(operand);
  }
}
