import type { MagicalReformStarLO, MagicalSectionLO } from "@/config/equip";
import { HeroArtifactLO } from "@/config/heroArtifact";
import type { Triple } from "@/config/table";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ranked } from "@/extension/basecore/ranked";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type {
  HeroArtifact_GameDef_S2C as Toy, Magical_GameDef_S2C as Magical, SReward_GameDef_S2C as Reward,
} from "@/proxy/proto/GameDefProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import type { ReformStep } from "@/rules/reform";
import { ownRows } from "@/rules/rows";
import { toyLevelRow, toyStageRow, toyStep } from "@/rules/toys";
import { reformStep } from "@/rules/treasures";
import { copiesOf, countCopies, stackOfCopy } from "../common/stacks";
import { HeroArtifactDataLoader } from "../heroArtifact/HeroArtifactEntity";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { ToyTransformUtil } from "../heroArtifact/ToyTransformUtil";
import { MagicalDataLoader } from "../magical/MagicalEntity";
import { MagicalModule } from "../magical/MagicalModule";
import { treasureMaterials } from "../magical/MagicalUpStarItemSelectPanel";
import { MagicalUtil } from "../magical/MagicalUtil";
import type { Material } from "../magical/MaterialSelectPanel";

export enum TransformKind {
  Toy = 0,
  Magical = 1,
}

/** Names of toy qualities, used only for materials. */
const GRADES: Readonly<Record<number, string>> = { 3: "蓝色", 4: "紫色", 5: "橙色", 6: "红色", 7: "红色专属", 8: "金色" };

type LevelRow = Pick<MagicalSectionLO, "attr"> & { readonly costs: readonly Triple[] };
type StageRow = Omit<MagicalSectionLO, "id" | "code">;

/** A toy or a treasure in transformation: its steps, their costs and their requests. */
export abstract class TransformTarget {
  abstract readonly kind: TransformKind;
  abstract readonly record: Toy | Magical;
  abstract readonly loader: HeroArtifactDataLoader | MagicalDataLoader;
  abstract readonly title: string;
  abstract readonly step: ReformStep;
  abstract readonly level: number;
  abstract readonly stage: number;
  readonly star: number = 0;
  /** Required for the first step. */
  readonly hasAllStars: boolean = true;
  abstract levelRow(level: number): LevelRow | undefined;
  /** The row's `level` has to be reached before the stage. */
  abstract stageRow(stage: number): StageRow | undefined;
  starRow(_star: number): MagicalReformStarLO | undefined {
    return undefined;
  }
  /** A large picture. */
  abstract readonly picture: string;
  abstract readonly hasMaterials: boolean;
  /** All copies that the next break could use up. */
  abstract readonly materials: Material[];
  abstract countText(chosen: number): string;
  /** Whether one of the copies has been trained. */
  abstract isTrained(copies: Iterable<string>): boolean;

  abstract upLevel(): void;
  abstract upSection(copies: Iterable<string>): void;
  upStar(): void {}
  abstract preview(show: (rewards: Reward[]) => void): void;
  abstract reset(): SentRequest;

  get uuid(): string {
    return this.record.uuid ?? "";
  }

  /** The first requirement of the next break. */
  get need(): { quality: number; star: number; count: number } {
    const [quality, star, count] = this.stageRow(this.stage + 1)?.costs?.[0] ?? [0, 0, 0];
    return { quality, star, count };
  }
}

/** Selectable materials first, then the best. */
const inOrder = (materials: Material[]): Material[] =>
  materials.sort((a, b) => Number(!!a.lock) - Number(!!b.lock) || b.loader.color - a.loader.color);

export class ToyTarget extends TransformTarget {
  readonly kind = TransformKind.Toy;
  readonly title = i18n("玩具改造");

  constructor(readonly record: Toy) {
    super();
  }

  get loader(): HeroArtifactDataLoader {
    return HeroArtifactDataLoader.of(this.record);
  }

  get picture(): string {
    return ResPathUtils.getShuzhiPath(this.loader.config?.iconBig ?? "");
  }

  get step(): ReformStep {
    return toyStep(this.record, ownRows);
  }

  get level(): number {
    return this.record.level ?? 0;
  }

  get stage(): number {
    return this.record.sectionLevel ?? 0;
  }

  levelRow = (level: number) => toyLevelRow(this.record.code ?? 0, level, ownRows);
  stageRow = (stage: number) => toyStageRow(this.record.code ?? 0, stage, ownRows);

  get hasMaterials(): boolean {
    return ToyTransformUtil.checkHaveBreakCostToy(this.record);
  }

  get materials(): Material[] {
    const costs = this.stageRow(this.stage + 1)?.costs ?? [];
    const toys = HeroArtifactModule.Ins.artifactList.filter(
      (toy) => toy.uuid !== this.uuid && toy.isInit && ToyTransformUtil.checkCondition(costs, toy),
    );
    return inOrder(toys.flatMap((toy) => copiesOf(toy).map((copy): Material => {
      const attrs = HeroArtifactLO.get(toy.code ?? 0)!.baseAttr.map(([type, value]) => ({ type, value, valuePrefix: "+" }));
      return { copy, loader: HeroArtifactDataLoader.of(toy), attrs, lock: toy.heroUuid ? i18n("当前玩具已穿戴") : undefined };
    })));
  }

  countText(chosen: number): string {
    const { quality, star, count } = this.need;
    return i18n`需放入${star}星${i18n(GRADES[quality] ?? "")}品质玩具：${chosen}/${count}`;
  }

  isTrained = (): boolean => false;

  upLevel(): void {
    HeroArtifactProxy.Ins.UpGradeHeroArtifactRequest({ uuid: this.uuid }, [this.uuid]);
  }

  upSection(copies: Iterable<string>): void {
    HeroArtifactProxy.Ins.UpSectionHeroArtifactRequest({ uuid: this.uuid, uuidInfos: countCopies(copies) }, [this.uuid]);
  }

  preview(show: (rewards: Reward[]) => void): void {
    HeroArtifactProxy.Ins.HeroArtifactRollbackPreviewRequest({ uuid: this.uuid }, [({ rewards }) => show([...(rewards ?? [])])]);
  }

  reset(): SentRequest {
    return HeroArtifactProxy.Ins.HeroArtifactRollbackRequest({ uuid: this.uuid });
  }
}

export class TreasureTarget extends TransformTarget {
  readonly kind = TransformKind.Magical;
  readonly title = i18n("神器改造");
  override readonly star: number;
  override readonly hasAllStars: boolean;

  constructor(readonly record: Magical) {
    super();
    this.star = record.reformStar ?? 0;
    this.hasAllStars = (record.starLevel ?? 0) >= MagicalUtil.getMagicalMaxStar();
  }

  get loader(): MagicalDataLoader {
    return MagicalDataLoader.of(this.record);
  }

  get picture(): string {
    return this.loader.icon;
  }

  get step(): ReformStep {
    return reformStep(this.record, ownRows);
  }

  get level(): number {
    return this.record.reformLevel ?? 0;
  }

  get stage(): number {
    return this.record.reformSection ?? 0;
  }

  levelRow = (level: number) => MagicalUtil.getMagicalTransformLevelCfg(this.record.code, level);
  stageRow = (stage: number) => MagicalUtil.getMagicalTransformSectionCfg(this.record.code, stage);
  override starRow = (star: number) => MagicalUtil.getMagicalTransformStarCfg(this.record.code, star);

  get hasMaterials(): boolean {
    return MagicalUtil.isMagicalCanUpTransformSection(this.record);
  }

  get materials(): Material[] {
    const costs = this.stageRow(this.stage + 1)?.costs ?? [];
    // Without its entries, only the treasure's quality and star count.
    const fits = ({ code = 0, starLevel = 0 }: Magical, entry?: Magical["entry"]): boolean =>
      MagicalUtil.checkTransformCondition(costs, code, starLevel, entry);
    const lockOf = (treasure: Magical): string | undefined => {
      if (treasure.heroUuid) return i18n("当前神器已穿戴");
      return fits(treasure, treasure.entry) ? undefined : i18n("已培养");
    };
    const fitting = MagicalModule.Ins.wearable.filter(
      (treasure) => treasure.uuid !== this.uuid && !treasure.reformLevel && fits(treasure),
    );
    const treasures = ranked(fitting, ({ heroUuid }) => [Number(!!heroUuid)]);
    return inOrder(treasures.flatMap((treasure) => treasureMaterials(treasure, lockOf(treasure))));
  }

  countText(chosen: number): string {
    const { quality, star, count } = this.need;
    return i18n`需放入${star}星${i18n(COLOR_CONFIG[quality]?.name ?? "")}品质神器：${chosen}/${count}`;
  }

  isTrained(copies: Iterable<string>): boolean {
    return [...copies].some((copy) => (MagicalModule.Ins.getMagical(stackOfCopy(copy))?.level ?? 0) > 1);
  }

  upLevel(): void {
    MagicalProxy.Ins.UpGradeReformMagicalRequest({ uuid: this.uuid }, [this.uuid]);
  }

  upSection(copies: Iterable<string>): void {
    MagicalProxy.Ins.UpSectionReformMagicalRequest({ uuid: this.uuid, uuidInfos: countCopies(copies) }, [this.uuid]);
  }

  override upStar(): void {
    MagicalProxy.Ins.UpstarReformMagicalRequest({ uuid: this.uuid }, [this.uuid]);
  }

  preview(show: (rewards: Reward[]) => void): void {
    MagicalProxy.Ins.RollbackMagicalReformPreviewRequest({ uuid: this.uuid }, [
      ({ clientRewardPreview }) => show([...(clientRewardPreview?.rewards ?? [])]),
    ]);
  }

  reset(): SentRequest {
    return MagicalProxy.Ins.RollbackMagicalReformRequest({ uuid: this.uuid });
  }
}

/** The toy or treasure being transformed, if any. */
export function currentTarget(): TransformTarget | undefined {
  const toy = HeroArtifactModule.Ins.getArtifact(HeroArtifactModule.Ins.curTransformToyUuid);
  const treasure = toy ? undefined : MagicalModule.Ins.getMagical(MagicalModule.Ins.curTransformMagicalUuid);
  if (toy) return new ToyTarget(toy);
  const target = treasure && new TreasureTarget(treasure);
  return target?.hasAllStars ? target : undefined;
}

export function chooseTarget(target: TransformTarget | undefined): void {
  HeroArtifactModule.Ins.curTransformToyUuid = target?.kind === TransformKind.Toy ? target.uuid : "";
  MagicalModule.Ins.curTransformMagicalUuid = target?.kind === TransformKind.Magical ? target.uuid : "";
}
