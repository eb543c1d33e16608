/** One of the AI agents that work for the account. */
export interface AgentSettings {
  /** "schedule_agent", "messages_agent" … */
  key: string;
  /** What can start the agent, in display order. */
  allowed_triggers: { key: string; title: string }[];
  /** What the agent may do, unless the customer blocks it. */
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
  /** Null until the customer first ticks or unticks the trigger. */
  enabled: boolean | null;
  /** What the trigger's fields hold, if it has any. */
  input_values?: Record<string, string | number>;
}

export interface AgentActivity {
  text: string;
  created_at: string;
}
