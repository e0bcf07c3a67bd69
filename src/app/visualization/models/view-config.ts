/** A widget, and the values of its inputs. */
export interface ComponentDescriptor {
  /** Names the kind of view; several views share one. */
  descriptorId: string;
  /** The widget's name in the registry. */
  componentTypeName: string;
  /** Values by the name of the widget's input. Null replaces the widget's own default. */
  bindingInputs?: Record<string, unknown>;
  /** The same map as JSON in Base64, read when there is no other. */
  bindingInputsBase64?: string;
}

/** One widget with its title, as nodes of the navigation tree and groups name it. */
export interface ViewConfig {
  viewId: string;
  label: string;
  /** The widget fills the page's height. */
  fullHeight?: boolean;
  component: ComponentDescriptor;
}

/** Views one below the other, under one title. */
export interface ViewGroup {
  viewGroupId: string;
  label: string;
  /** Ids of views, in display order. */
  views: string[];
}
