import { ConstDefine } from '@/core/const/ConstDefine';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import {
  type Action,
  BoundComponent,
  bezierTo,
  EditBox,
  easeInOut,
  type GameNode,
  type Point,
  registerComponent,
  resources,
  rotateBy,
} from '@/engine';
import {
  boardPlaces,
  colorAt,
  defaultName,
  hasRoomForComputer,
  type LocalSeats,
  takenPlaces,
  takesComputers,
} from './localSeats';
import { SpreadInTall } from './SpreadInTall';
import { seatNames } from './seatNames';
import { seatPlaces } from './seatPlaces';

/** Seconds in which the colours go on to the next place. */
const TURN_SECONDS = 0.3;
/** The colour that lies at the first place of the boards' pictures. */
const FIRST_COLOR = 2;
/** A colour lies at the left of its card. */
const SWATCH_X = -100;
/** How far a colour swings out on its way: above or below the cards, or past their side. */
const SWING = { up: 90, left: 60, right: 280 };

const PLACES = Array.from({ length: ConstDefine.PLAYER_SIX }, (_, place) => place);

/** Shows the board and who sits around it. */
export class SeatsView extends BoundComponent {
  _Board!: GameNode;
  _BtnSelColor!: GameNode;
  _TeamColor!: GameNode;
  _Shades!: GameNode;

  /** While the colours travel. */
  isTurning = false;
  private seats!: LocalSeats;

  override onLoad(): void {
    // Any of them may be chosen next.
    for (const { board } of Object.values(seatPlaces)) resources.load(board, 'spriteFrame', () => {});
  }

  show(seats: LocalSeats): void {
    this.seats = seats;
    this.isTurning = false;
    this.unscheduleAllCallbacks();
    const { board, y, size } = this.layout;
    setFrame(this._Board, board);
    this._Board.stopAllActions();
    this._Board.y = y;
    this._Board.setSize(size, size);
    this._Board.rotation = -this.step * (seats.color - FIRST_COLOR);
    this._BtnSelColor.y = y;
    this._Shades.scale = this._TeamColor.scale = this.tall;
    this._BtnSelColor.active = !seats.team;
    this._TeamColor.active = seats.team;
    for (const place of PLACES) this.showPlace(place);
    for (const place of PLACES) {
      const swatch = this.swatchAt(place);
      swatch.stopAllActions();
      swatch.position = this.swatchPlace(place);
    }
  }

  /** Shows colours that have gone on by one place: they travel around the board, which turns with them. */
  turn(seats: LocalSeats): void {
    this.seats = seats;
    this.isTurning = true;
    this._Board.runAction(rotateBy(TURN_SECONDS, this.step, easeInOut));
    const places = boardPlaces(seats);
    for (const place of PLACES.slice(0, places)) {
      const from = this.swatchPlace((place + places - 1) % places);
      const to = this.swatchPlace(place);
      const swatch = this.swatchAt(place);
      swatch.active = true;
      swatch.runAction(around(from, to));
    }
    this.scheduleOnce(() => this.show(this.seats), TURN_SECONDS);
  }

  nameBox(place: number): EditBox {
    return this.node.child(`_InputName${place + 1}`).part(EditBox);
  }

  private get tall(): number {
    return this.node.parent?.getComponent(SpreadInTall)?.tall ?? 1;
  }

  /** A tall window has room for a larger board. */
  private get layout() {
    const { board, y, size, cards } = seatPlaces[boardPlaces(this.seats)] as (typeof seatPlaces)[number];
    const { tall } = this;
    return {
      board,
      y: y * tall,
      size: size * tall,
      cards: cards.map((card) => ({ x: card.x, y: card.y * tall })),
    };
  }

  /** Degrees from one place to the next. */
  private get step(): number {
    return 360 / boardPlaces(this.seats);
  }

  /** The colour that belongs to a place; those that the board does not have are hidden. */
  private swatchAt(place: number): GameNode {
    const color = place < boardPlaces(this.seats) ? colorAt(this.seats, place) : place;
    return this.node.child(`_Color${color + 1}`);
  }

  private swatchPlace(place: number): Point {
    const { x, y } = this.layout.cards[place] ?? { x: 0, y: 0 };
    return { x: x + SWATCH_X, y };
  }

  private showPlace(place: number): void {
    const { seats } = this;
    const card = this.node.child(`Seat${place + 1}`);
    const isTaken = takenPlaces(seats).includes(place);
    const isThere = place < boardPlaces(seats);
    const swatch = this.swatchAt(place);
    card.active = isThere;
    swatch.active = isThere && isTaken;
    setFrame(card, isTaken ? 'common/input' : 'common/well');
    const shade = this._Shades.getChildByName(`Shade${place + 1}`);
    if (shade) shade.active = isThere && !isTaken;
    card.position = this.layout.cards[place] ?? { x: 0, y: 0 };
    const withButton = isTaken && takesComputers(seats);
    const computer = seats.computers.indexOf(place);
    const box = this.nameBox(place);
    box.node.active = isTaken && computer < 0;
    // Its text begins beside the colour.
    box.node.width = withButton ? 190 : 252;
    box.node.x = box.node.width / 2 - 88;
    box.text = seats.names[place] ?? '';
    box.placeholder = defaultName(seats, place, seatNames);
    const name = card.getChildByName(`_RobotName${place + 1}`);
    const button = card.getChildByName(`_RobotBtn${place + 1}`);
    if (!name || !button) return;
    name.active = computer >= 0;
    setText(name, seatNames.computer(computer + 1));
    button.active = withButton;
    const look = computer >= 0 ? 'yellow' : hasRoomForComputer(seats) ? 'purple' : 'off';
    setFrame(button, `common/round_${look}`);
  }
}

/** The way of a colour to the next place: not across the board. */
function around(from: Point, to: Point): Action {
  const isColumn = Math.abs(from.x - to.x) < Math.abs(from.y - to.y);
  const swing = ({ x, y }: Point) =>
    isColumn ? { x: x + (x > 0 ? SWING.right : -SWING.left), y } : { x, y: y + Math.sign(y) * SWING.up };
  return bezierTo(TURN_SECONDS, swing(from), swing(to), to, easeInOut);
}

registerComponent('SeatsView', SeatsView);
