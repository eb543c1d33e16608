/** The values of a step, by input key. Texts are markup with placeholders. */
export type InputValues = Record<string, unknown>;

/** As a value or a default: the input is not shown, and its value is left as it is. */
export const HIDDEN_INPUT = '{{hidden_input}}';

export type WorkflowStepKind = 'Trigger' | 'Action';

export interface WorkflowTriggerType {
  id: number;
  key?: string;
  name: string;
  description: string;
  category: string;
  icon_url: string;
  /** It can only be asked for. */
  coming_soon: boolean;
  inputs: WorkflowStepInput[];
}

export interface WorkflowActionType extends WorkflowTriggerType {
  key: string;
}

export interface WorkflowStepInput {
  key: string;
  /** "json" and "integer" have rules of their own. */
  type: string;
  required: boolean;
  form: {
    label: string;
    /**
     * Of a trigger: "number", "select", "multi_select", "text", "textarea". Of an action: "select", "multiselect",
     * "files", "filter"; any other is a text area.
     */
    type: string;
  };
}

/** What the account can choose for one input, and what it starts with. */
export interface WorkflowStepInputData {
  input_key: string;
  /** Operators for a "filter" input. */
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
  /** "(number)", "(text)", "(date)" or "(money)" in it tells the kind of the value. */
  operator_label: string;
  operator_inputs: OperatorInput[];
}

export interface OperatorInput {
  /** The key of the rule that it edits. */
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

/** Rules that must all hold. A condition is a list of groups, of which one must. */
export type FilterGroup = FilterRule[];
