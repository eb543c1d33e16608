import type { InputOption, WorkflowStepInputData } from '../../src/automations/workflow-catalogue.ts';
import { addresses, propertyName } from '../records/address.ts';
import { issueReportTypes, labelOf } from '../records/issue-report.ts';
import type { InputValues } from '../records/workflow.ts';
import type { Session } from '../session.ts';

/** The values chosen in a step so far. */
export type Chosen = Partial<Record<string, string>>;

export interface Input {
  key: string;
  label: string;
  /** The kind of field in the editor. */
  form: 'text' | 'textarea' | 'number' | 'select' | 'multi_select' | 'multiselect' | 'files' | 'filter';
  /** By default a text. */
  type?: 'integer' | 'boolean' | 'array' | 'json';
  required?: true;
  /** A text with markup. */
  hint?: string;
  options?: (session: Session, chosen: Chosen) => WorkflowStepInputData['input_options'];
  default?: (session: Session, chosen: Chosen) => string | undefined;
  /** Whether a value can be published. Not called for empty values. */
  accepts?: (value: unknown) => boolean;
  /** What group managers see instead of the value. */
  forMembers?: (value: unknown, session: Session) => unknown;
}

export interface Output {
  /** The value's place in the step's outputs: "reservation.guest_name". */
  path: string;
  title: string;
  example: string;
  description?: string;
}

/** An entry of the catalogue. Saved versions refer to it by its id. */
export interface StepType {
  id: number;
  key: string;
  name: string;
  description: string;
  category: string;
  icon: string;
  coming_soon?: true;
  inputs: Input[];
  outputs?: (values: InputValues) => Output[];
}

export const iconOf = ({ icon }: StepType): string => `/assets/svg/${icon}.svg`;

export const output = (path: string, title: string, example: string, description?: string): Output => ({
  path,
  title,
  example,
  ...(description && { description }),
});

export const propertyOptions = (session: Session): InputOption[] =>
  session.list(addresses).map((property) => ({ value: property.id, label: propertyName(property) }));

export const taskTypeOptions = (): InputOption[] =>
  issueReportTypes.map(({ id, name }) => ({ value: id, label: labelOf(name) }));

/** Hides a value with which anybody could start the workflow. */
export const secret = (): null => null;

/** Replaces other groups' properties by null, because a filter without any would mean all properties. */
export function ownProperties(value: unknown, session: Session): unknown {
  if (Array.isArray(value)) return value.map((id) => ownProperties(id, session));
  return session.properties.has(Number(value)) ? value : null;
}

export const isWholeNumber = (value: unknown, most: number): boolean =>
  /^\d+$/.test(String(value)) && Number(value) <= most;
