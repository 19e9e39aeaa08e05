/** Lines of equal fish disappear and pay; others fall, new ones come, until no line is left. */

const ROWS = 8;
const COLUMNS = 8;
/** Kinds of fish, as their pictures are numbered. */
export const fish = [1, 2, 3, 4, 5];
const SHORTEST_LINE = 3;
/** What a line pays for each coin on its fish, by its length; the last holds for all longer ones. Clients show them. */
export const rates = [0, 0, 0, 0.5, 2.2, 12];
/** From then on new fish come without lines of their own, so that every game ends. */
const MOST_LUCKY_ROUNDS = 12;

export const RecordType = { board: 0, line: 1, refill: 2 } as const;

interface Cell {
  row: number;
  col: number;
  grid_id: number;
}

export interface GameRecord {
  record_id: number;
  record_type: number;
  award: number;
  total_award: number;
  grid: Cell[];
}

/** By column, from the bottom. */
type Board = number[][];

/** Plays a game; `stakes` are the coins on each kind of fish. */
export function playFishGame(random: () => number, stakes: ReadonlyMap<number, number>): GameRecord[] {
  const draw = () => fish[Math.floor(random() * fish.length)] as number;
  const board: Board = Array.from({ length: COLUMNS }, () => Array.from({ length: ROWS }, draw));
  const records: GameRecord[] = [];
  let total = 0;
  const tell = (record_type: number, award: number, grid: Cell[]) => {
    total += award;
    records.push({ record_id: records.length + 1, record_type, award, total_award: total, grid });
  };
  tell(
    RecordType.board,
    0,
    cellsFrom(board, () => 0),
  );

  for (let round = 0; ; round++) {
    const lines = findLines(board);
    if (lines.length === 0) return records;
    for (const line of lines) {
      const rate = rates[Math.min(line.length, rates.length - 1)] ?? 0;
      tell(RecordType.line, Math.floor((stakes.get(line[0]?.grid_id ?? 0) ?? 0) * rate), line);
    }
    const gone = new Set(lines.flat().map(({ row, col }) => row * COLUMNS + col));
    const left = board.map((column, col) => column.filter((_, row) => !gone.has(row * COLUMNS + col)));
    const heights = left.map((column) => column.length);
    for (const [col, column] of left.entries()) {
      while (column.length < ROWS) {
        let next = draw();
        while (round >= MOST_LUCKY_ROUNDS && makesLine(left, col, next)) next = draw();
        column.push(next);
      }
      board[col] = column;
    }
    tell(
      RecordType.refill,
      0,
      cellsFrom(board, (col) => heights[col] ?? 0),
    );
  }
}

function cellsFrom(board: Board, lowest: (col: number) => number): Cell[] {
  return board.flatMap((column, col) =>
    column.map((grid_id, row) => ({ row, col, grid_id })).slice(lowest(col)),
  );
}

/** Whether a fish on top of a column stands in line with those below it, or to its left. */
function makesLine(board: Board, col: number, kind: number): boolean {
  const column = board[col] ?? [];
  const row = column.length;
  const isBelow = column[row - 1] === kind && column[row - 2] === kind;
  return isBelow || (board[col - 1]?.[row] === kind && board[col - 2]?.[row] === kind);
}

/** All lines of the board; of two that cross, the first one counts. */
function findLines(board: Board): Cell[][] {
  const used = new Set<Cell>();
  const cells = board.map((column, col) => column.map((grid_id, row) => ({ row, col, grid_id })));
  const rows = Array.from({ length: ROWS }, (_, row) => cells.map((column) => column[row] as Cell));
  const lines: Cell[][] = [];
  for (const strip of [...rows, ...cells]) {
    let line: Cell[] = [];
    const end = () => {
      if (line.length >= SHORTEST_LINE && line.every((cell) => !used.has(cell))) {
        lines.push(line);
        for (const cell of line) used.add(cell);
      }
    };
    for (const cell of strip) {
      if (line[0]?.grid_id !== cell.grid_id) {
        end();
        line = [];
      }
      line.push(cell);
    }
    end();
  }
  return lines;
}
