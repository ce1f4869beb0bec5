// A group of cards on the experts' tab.
#pragma once

class RectTransform;

class IExpertPanelSection {
public:
    virtual void UpdateDisplay() = 0;
    virtual void RefreshTimersOnExperts() = 0;
    virtual RectTransform& GetLayoutRect() const = 0;

protected:
    ~IExpertPanelSection() = default;
};
