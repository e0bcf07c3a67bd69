/** A widget, and the values of its inputs. */
export interface ComponentDescriptor {
  /** The kind of the view. Several views can have the same. */
  descriptorId: string;
  /** The widget's name in the registry. */
  componentTypeName: string;
  /** Values by the names of the widget's inputs. Null replaces the default of an input. */
  bindingInputs?: Record<string, unknown>;
  /** The same as JSON in Base64. Used if `bindingInputs` is missing. */
  bindingInputsBase64?: string;
}

/** A widget with its title. Nodes of the navigation tree and groups of views refer to its `viewId`. */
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
