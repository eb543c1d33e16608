/** The values of a step, by input key. Texts are markup with placeholders. */
export type InputValues = Record<string, unknown>;

/** An input with this value or default is hidden, and its value stays as it is. */
export const HIDDEN_INPUT = '{{hidden_input}}';

export type WorkflowStepKind = 'Trigger' | 'Action';

export interface WorkflowTriggerType {
  id: number;
  key?: string;
  name: string;
  description: string;
  category: string;
  icon_url: string;
  /** If set, customers can only request this type. */
  coming_soon: boolean;
  inputs: WorkflowStepInput[];
}

export interface WorkflowActionType extends WorkflowTriggerType {
  key: string;
}

export interface WorkflowStepInput {
  key: string;
  /** Only "json" has special rules. */
  type: string;
  required: boolean;
  form: {
    label: string;
    /**
     * For a trigger: "number", "select", "multi_select", "text", "textarea". For an action: "select", "multiselect",
     * "files", "filter"; any other type is a text area.
     */
    type: string;
  };
}

/** The account's choices for an input, and its first value. */
export interface WorkflowStepInputData {
  input_key: string;
  /** For a "filter" input, these are operators. */
  input_options: (InputOption | FilterOperator)[];
  input_default_value: string;
  /** Markup. */
  input_hint: string;
}

export interface InputOption {
  value: string | number | boolean;
  label: string;
}

export interface FilterOperator {
  operator_key: string;
  /** May contain "(number)", "(text)", "(date)" or "(money)", which says the kind of the value. */
  operator_label: string;
  operator_inputs: OperatorInput[];
}

export interface OperatorInput {
  /** The key of the value that this input edits. */
  key: string;
  label?: string;
  type: string;
  required: boolean;
  form?: { options?: InputOption[] };
}

export interface FilterRule {
  /** The placeholder of an output. */
  left_value: string;
  operator: string;
  right_value?: string | number;
  timezone?: string;
  [key: string]: unknown;
}

/** Rules that must all be true. A condition is a list of groups, of which one must be true. */
export type FilterGroup = FilterRule[];
