/** An AI agent that works for the account. */
export interface AgentSettings {
  /** "schedule_agent", "messages_agent" … */
  key: string;
  /** What can start the agent, in display order. */
  allowed_triggers: { key: string; title: string }[];
  /** What the agent may do, unless blocked. */
  allowed_actions: { key: string; title: string }[];
  user_settings: Partial<AgentUserSettings>;
}

/** How the customer wants an agent to work. */
export interface AgentUserSettings {
  enabled: boolean;
  /** Applies to every trigger. */
  global: AgentInstructions;
  triggers: Record<string, AgentTriggerSettings>;
}

export interface AgentInstructions {
  instructions: string;
  block_actions: string[];
}

export interface AgentTriggerSettings extends AgentInstructions {
  /** Null until the trigger is first ticked or unticked. */
  enabled: boolean | null;
  /** Only for triggers that have fields. */
  input_values?: Record<string, string | number>;
}

export interface AgentActivity {
  text: string;
  created_at: string;
}
